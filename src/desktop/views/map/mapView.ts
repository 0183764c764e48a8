import { LOGGER } from '#core/log/logger';
import { publish } from '#core/registries/publish';
import { readListAnswer } from '#core/store/listAnswer';
import { frameworkText } from '#core/texts/frameworkText';
import { decode } from '#core/values/encoding';
import type { LeafletMap, Marker } from '#kit/map/map';
import { type Place, placesIn } from '#kit/views/places';
import { desktopRequests } from '#kit/widgets/requests/desktopRequests';
import { viewRequest } from '#kit/widgets/requests/viewRequest';
import { preferences, systemPreferences } from '#metadata/preferences/preferences';
import { Component } from '../../toolkit/base/component';
import { Panel } from '../../toolkit/panel/panel';
import { RecordRequest } from '../records/recordRequest';
import { requestSource } from '../records/requestSource';
import { registerView } from '../registerView';
import type { ViewOperations, ViewSettings } from '../view';
import './mapView.css';

/** In milliseconds. After this time the map can be used even if its pictures are still loading. */
const longestWait = 10_000;

const worldZoom = 1;
const usualZoom = 3;

type MapLibrary = typeof import('#kit/map/map');

/** A marker that shows its address when it is clicked. */
interface AddressMarker extends Marker {
  addressCmp: HTMLElement;
}

/** Shows where the records of a widget are. */
export class MapView extends Panel implements ViewOperations {
  declare widgetId: string;
  declare viewConf: ViewSettings['viewConf'];
  declare mvConf: ViewSettings['mvConf'];
  declare mvh: ViewSettings['mvh'];
  /** Set when the library has loaded. */
  mapObj?: LeafletMap;
  declare private library: MapLibrary;
  declare private holder: Component;
  declare private markers: Marker[];
  declare private loading: RecordRequest;

  constructor(settings: ViewSettings) {
    super(settings as object);
  }

  protected override derive(settings: object): object {
    return { ...super.derive(settings), header: false, layout: 'fit' };
  }

  override initComponent(): void {
    this.markers = [];
    this.loading = new RecordRequest(this, () => this.reloadData());
    this.holder = new Component({ cls: 'vq-map' });
    this.items = [this.holder];
    super.initComponent();
    // The map measures its element, which is on the page only now.
    this.on('afterrender', () => this.later(0, () => this.createMap()));
  }

  /** Loads the places again. */
  reloadData(): void {
    this.loading.send({
      params: viewRequest(desktopRequests.records, requestSource(this)),
      take: ({ responseText }) => {
        const { records } = readListAnswer(decode(responseText));
        for (const marker of this.markers.splice(0)) marker.remove();
        for (const record of records) this.loadAdressInMap(record);
      },
      fail: () => LOGGER.error(`The places of ${this.widgetId} have not come.`),
    });
  }

  /** Moves the map to the place of a record. */
  loadAdressInMap(record?: object): void {
    const { mapObj } = this;
    const [place] = placesIn(record ? [record] : []);
    if (!mapObj || !place) return;
    const marker = this.getMarkerFor(mapObj, place, place.address);
    const zoom = Number(preferences.getGoogleMapZoom()) || usualZoom;
    mapObj.setView([place.latitude, place.longitude], zoom, { animate: false });
    if (place.address) this.attachMarkerClickListener(marker);
  }

  getMarkerFor(
    map: LeafletMap,
    { latitude, longitude }: Omit<Place, 'address'>,
    address = '',
  ): AddressMarker {
    const { addPin, describe } = this.library;
    const marker = addPin(map, { latitude, longitude, address });
    this.markers.push(marker);
    return Object.assign(marker, { addressCmp: describe(address) });
  }

  /** Opens the address at each click, in a new pop-up that is removed together with the marker. */
  attachMarkerClickListener(marker: AddressMarker): void {
    marker.on('click', () => {
      const content = marker.addressCmp.cloneNode(true) as HTMLElement;
      if (!this.mapObj) return;
      const note = this.library.openNote(this.mapObj, marker, content);
      marker.on('remove', () => note.remove());
    });
  }

  /** Loads the library, which is large, together with the first map. */
  private async createMap(): Promise<void> {
    const { holder } = this;
    holder.mask(frameworkText('LOADING_MSG'));
    this.later(longestWait, () => holder.unmask());
    try {
      this.library = await import('#kit/map/map');
      if (this.isDestroyed) return;
      const { map, close } = this.library.drawMap(holder.element, {
        zoom: worldZoom,
        tiles: systemPreferences.getMapTilesUri(),
        onTiles: () => holder.unmask(),
      });
      this.own(close);
      this.mapObj = map;
      this.reloadData();
    } catch (error) {
      LOGGER.error('The map cannot be shown.', error);
      holder.unmask();
      holder.update(frameworkText('LBL_NO_MAPS_AVAILABLE'));
    }
  }
}

registerView('MAP', MapView);
publish('varnel.view.MapViewPanel', MapView);
