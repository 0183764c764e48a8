export { frameworkText as toolText } from '../../../core/texts/frameworkText';
