export { drawTemplate } from '../drawTemplate';
