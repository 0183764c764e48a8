/*
 * Registers the heads of the tabletop layout: a header 75 high, and a footer whose workspace dock
 * is a Tabletop.
 */
import { registerHeads } from '#kit/layouts/registerHeads';
import { Tabletop } from '../../docks/fisheyeMenus';
import { headerWith } from '../header/header';
import { dockFooter } from '../workspaceDock';

const footer = dockFooter({
  cls: 'WORKSPACE_CATALOGUE_OWNER',
  hostClass: 'tabletop-workspacecatalogue',
  // vAlign comes after the spread, so 'bottom' wins over a given value.
  createDock: (settings) => new Tabletop({ ...settings, vAlign: 'bottom' }),
});

const header = headerWith({ cls: 'excardheaderpanel', height: 75 });
registerHeads('EXT', 'tabletop', { header, footer });
