/*
 * Registers the header and footer of the card layout, with a header 75 high.
 */
import { registerHeads } from '#kit/layouts/registerHeads';
import { headerWith } from '../header/header';
import { CardFooter } from './cardFooter';

registerHeads('EXT', 'card', {
  header: headerWith({ cls: 'excardheaderpanel', height: 75 }),
  footer: CardFooter,
});
