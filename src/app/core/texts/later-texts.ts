export { default as laterTexts } from './later-texts.json';
