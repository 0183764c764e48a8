import type { Feature } from '../../core/feature';
import texts from './texts.json';

/** Declares the texts of the framework and of the head, and those that several features use. */
export const commonTexts: Feature = { texts };
