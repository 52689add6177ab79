export { StyledBlock } from './styled-block';
