import { serverScript } from '../../builders/scripts';
import type { Feature } from '../../core/feature';
import { aboutBoxes } from './aboutBoxes';
import { businessTiles } from './businessTiles';
import { calendarTiles } from './calendar';
import { marketTiles, marketTrends } from './market';
import { moreTiles, moreTilesWorkspace } from './moreTiles';
import { bulletins, noticeTiles } from './notices';
import { statusTiles } from './statusTiles';
import { bidsForm, tenderTiles } from './tenders';
import texts from './texts.json';

/** Serves the tiles of the seller's dashboard. Some of them also show on a buyer's. */
export const sellerHome: Feature = {
  workspaces: (_, widgets) => [moreTilesWorkspace(widgets)],
  widgets: (user) => [
    ...noticeTiles(user),
    ...statusTiles,
    ...businessTiles,
    ...tenderTiles,
    ...calendarTiles,
    ...marketTiles(user),
    ...aboutBoxes,
    ...moreTiles,
  ],
  forms: [bidsForm],
  // The dashboard's module brings the styles of the tiles.
  dependencies: {
    WSPACE_TILES_WS: ['WSPACE_NEW_SELLER_DASHBOARD'],
    WSPACE_NEW_SELLER_DASHBOARD: ['SELLER_HOME'],
  },
  modules: serverScript('sellerHome', 'SELLER_HOME'),
  details: (context) => ({ ...marketTrends(context.now()), bulletinmessage: bulletins(context) }),
  texts,
};
