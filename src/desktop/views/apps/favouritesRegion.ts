/*
 * Builds the collapsible panel that holds a widget's strip of favourites. The strip sits in a
 * ContainerPanel, which the scrolling panel moves. The plus tool marks the container around the
 * region as active and hands it to the window that offers more apps.
 */
import { frameworkText } from '#core/texts/frameworkText';
import '../../controls/scrolling/buttonScrollingPanel';
import '../../toolkit/layouts/borderLayout';
import '../../toolkit/layouts/flowLayouts';
import { Panel } from '../../toolkit/panel/panel';
import type { AppContainerPanel } from './appTypes';
import { containerRecord, containerText } from './containerRecord';
import { ContainerPanel, type FavouritesStrip } from './favouritesStrip';
import { favoritesWindow } from './favouritesWindow';
import './favouritesRegion.css';

/** Shows the apps that the user has added, with a tool to add more. */
export function createFavouritesRegion(widgetId: string, strip: FavouritesStrip): Panel {
  const title = containerText(widgetId, 'FAVOURITE_APPS');
  const region = new Panel({
    title,
    region: 'south',
    cls: 'vq-favourites',
    collapsible: true,
    layout: 'fit',
    tools: [
      {
        id: 'plus',
        qtip: frameworkText('LBL_APP_MASTER', 'Add apps'),
        hidden: containerRecord(widgetId).FAV_APPS_REQ_IND === 'N',
        handler() {
          // The owner is read at the press, because the region joins its container after this
          // function has returned.
          const container = region.owner as AppContainerPanel;
          container.isActiveAppContainer = true;
          favoritesWindow.showFavoritesWindow(container);
        },
      },
    ],
    items: {
      xtype: 'buttonscrollpanel',
      scrollCmp: new ContainerPanel({ items: strip }),
    },
  });
  // The folded bar bears a general text, so unfolding has to put back the title from the
  // container's bundle.
  region.on('collapse', () =>
    region.setTitle(frameworkText('LBL_FOLDED_FAVOURITES', 'Favourite-Apps')),
  );
  region.on('expand', () => region.setTitle(title));
  return region;
}
