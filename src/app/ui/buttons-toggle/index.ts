export { ButtonsToggleComponent, type ToggleOption } from './buttons-toggle-component';
