/*
 * Marks the body, which shows that this module has run.
 */
import { mark } from '../mark';

mark('shared');
