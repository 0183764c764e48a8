/*
 * Shows the places found in the records as pins on a map. Each answer that RecordPages hands to
 * loadData rebuilds the title and an empty holder, and a map is then opened in that holder as soon
 * as its library has loaded. At most one map is kept open, and closeMap is the view's handle on
 * it.
 */
import { LOGGER } from '#core/log/logger';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import type { StoreRecord } from '#core/store/storeRecord';
import { frameworkText } from '#core/texts/frameworkText';
import { htmlDecode } from '#core/values/texts';
import { element } from '#kit/document/element';
import { endWith } from '#kit/document/elements/endWith';
import { type Place, placesIn } from '#kit/views/places';
import { viewRequest } from '#kit/widgets/requests/viewRequest';
import { webRequests } from '#kit/widgets/requests/webRequests';
import { systemPreferences } from '#metadata/preferences/preferences';
import { RecordPages } from '../shared/recordPages';
import { replaceContent } from '../shared/replaceContent';
import { WebView } from '../shared/webView';
import './mapView.css';

/**
 * Going from level 3 to 8 takes five doublings, so places appear 32 times as far apart.
 */
const zoomToPin = 8;

/** Shows where the widget's records are. */
export class MapView extends WebView {
  declare private places: Place[];
  declare private records: RecordPages;
  private closeMap?: () => void;

  override initialize(): void {
    this.setCmp(this.elem);
    endWith(this, this.elem);
    // Reads the field only when it runs, so it closes the map that is open then.
    this.own(() => this.closeMap?.());
    this.records = new RecordPages(this, {
      request: viewRequest(webRequests.map, this.requestSource),
      show: (records) => this.loadData(records),
    });
  }

  loadData(records: StoreRecord[]): void {
    const { elem, md, WIDGET_ID, WGT_TITLE } = this;
    const name = `map-${WIDGET_ID}`;
    this.places = placesIn(records);
    const title = element('h3', {}, htmlDecode(WGT_TITLE || md.getViewTitle()));
    const heading = element('div', { class: `map-title ${name}` }, title);
    const holder = element('div', { class: 'map_container map-holderCls' });
    replaceContent(elem, element('div', { class: `map-head ${name}` }, heading, holder));
    // Not awaited: the request for the remaining records goes out without waiting for the map, and
    // errors are caught inside.
    this.toLoadGoogleMap();
    this.records.askForRest();
  }

  /** The map's library is large, so it loads with the first map. */
  async toLoadGoogleMap(): Promise<void> {
    const holder = this.elem.querySelector<HTMLElement>('.map_container');
    if (!holder) return;
    try {
      const { openMap } = await import('#kit/map/map');
      // During the import a newer load may have replaced the holder, or the view may have ended; a
      // map opened now would stand outside the page.
      if (!holder.isConnected || this.hasEnded) return;
      // The old map is closed before the field is overwritten, because its handle would be lost
      // otherwise.
      this.closeMap?.();
      const tiles = systemPreferences.getMapTilesUri();
      const use = { isDraggable: true, offersKinds: true, hasPanButtons: true, zoomToPin };
      this.closeMap = openMap(holder, this.places, tiles, use);
    } catch (error) {
      LOGGER.error('The map cannot be shown.', error);
      holder.textContent = frameworkText('LBL_NO_MAPS_AVAILABLE', 'NO_MAPS_AVAILABLE');
    }
  }
}

VLCR.registerCmp({ COMP_TYPE: 'APP', VIEW_TYPE: 'MAP' }, MapView);
publish('vq.lib.view.mapView', MapView);
