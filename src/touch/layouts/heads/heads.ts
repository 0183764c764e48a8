import { registerHeads } from '#kit/layouts/registerHeads';
import { StripFooter } from '../strip/stripFooter';
import { TouchFooter } from './footer';
import { TouchHeader } from './header';

// A layout may take its header from one of these and its footer from another.
registerHeads('JQM', 'card', { header: TouchHeader, footer: TouchFooter });
registerHeads('JQM', 'excard', { header: TouchHeader });
registerHeads('JQM', 'app', { header: TouchHeader, footer: StripFooter });
registerHeads('JQM', 'tabletop', { header: TouchHeader, footer: StripFooter });
registerHeads('JQM', 'menu', { header: TouchHeader, footer: TouchFooter });
