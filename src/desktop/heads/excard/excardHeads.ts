/*
 * Registers the panels that serve the 'excard' layout as header and footer.
 */
import { registerHeads } from '#kit/layouts/registerHeads';
import { ExcardFooter } from './excardFooter';
import { ExcardHeader } from './excardHeader';

registerHeads('EXT', 'excard', { header: ExcardHeader, footer: ExcardFooter });
