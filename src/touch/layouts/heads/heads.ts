import { StripFooter } from '../strip/stripFooter';
import { TouchFooter } from './footer';
import { TouchHeader } from './header';
import { registerHeads } from './registerHeads';

// A layout may take its header from one of these and its footer from another.
registerHeads('card', { header: TouchHeader, footer: TouchFooter });
registerHeads('excard', { header: TouchHeader });
registerHeads('app', { header: TouchHeader, footer: StripFooter });
registerHeads('tabletop', { header: TouchHeader, footer: StripFooter });
registerHeads('menu', { header: TouchHeader, footer: TouchFooter });
