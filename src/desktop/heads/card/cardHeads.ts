import { headerWith } from '../header/header';
import { registerHeads } from '../registerHeads';
import { CardFooter } from './cardFooter';

registerHeads('card', {
  header: headerWith({ cls: 'excardheaderpanel', height: 75 }),
  footer: CardFooter,
});
