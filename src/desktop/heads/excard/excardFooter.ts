/*
 * Makes a footer that holds one of two docks for the closed widgets. The constructor supplies just
 * an empty host element. The dock is made in afterRender, since it finds its host by id and so
 * needs it in the page.
 */
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { preferences } from '#metadata/preferences/preferences';
import { FisheyeMenu, Tabletop } from '../../docks/fisheyeMenus';
import { Panel } from '../../toolkit/panel/panel';
import './excard.css';

const hostId = 'widgetCatalogContainer';

/** Contains the dock with the closed widgets, in the form that the user prefers. */
export class ExcardFooter extends Panel {
  constructor() {
    const host = document.createElement('div');
    Object.assign(host, { id: hostId, className: 'EXCARD-widgetcatalogue' });
    super({ cls: 'WIDGET_CATALOGUE_OWNER', height: 90, html: host });
  }

  override afterRender(): void {
    super.afterRender();
    this.element.dataset.emptyText = frameworkText('LBL_DOCK_HINT', 'Closed widgets wait here.');
    const settings = { renderTo: hostId, owner: this };
    // The preference is read once per rendering, so a later change doesn't replace a dock that
    // stands.
    const isArched = preferences.getStrExcardLayoutFooterType() === 'APP';
    const dock = isArched
      ? new FisheyeMenu({ ...settings, vAlign: 'top' })
      : new Tabletop({ ...settings, vAlign: 'bottom' });
    this.own(() => dock.destroy());
    // These apps were cached before this dock existed, so they are handed over now.
    for (const app of workspaceMetadata.getCatalogCache()) vq.jsutil.addIconToCatalog?.(app);
  }
}
