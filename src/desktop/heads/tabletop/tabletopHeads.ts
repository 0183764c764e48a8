import { Tabletop } from '../../docks/fisheyeMenus';
import { headerWith } from '../header/header';
import { registerHeads } from '../registerHeads';
import { dockFooter } from '../workspaceDock';

const footer = dockFooter({
  cls: 'WORKSPACE_CATALOGUE_OWNER',
  hostClass: 'tabletop-workspacecatalogue',
  createDock: (settings) => new Tabletop({ ...settings, vAlign: 'bottom' }),
});

const header = headerWith({ cls: 'excardheaderpanel', height: 75 });
registerHeads('tabletop', { header, footer });
