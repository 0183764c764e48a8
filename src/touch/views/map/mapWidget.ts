/*
 * Requests a widget's records and marks their places with pins on a map, or shows a message
 * instead when there is no network. The request starts in _init; take turns the answer into
 * mainList and passes it to setMarkers, which fetches the map library if need be and has
 * drawPlaces build a fresh map. Business code may call setMarkers too, even before the answer is
 * there. Calls are therefore counted, and one that was overtaken while the library loaded draws
 * nothing.
 */
import { LOGGER } from '#core/log/logger';
import { needs } from '#core/needs';
import { publish } from '#core/registries/publish';
import { VWEC } from '#core/registries/widgetEvents';
import { type ListValue, readListValue } from '#core/store/listAnswer';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import { element } from '#kit/document/element';
import { everyTap } from '#kit/document/gestures/repeatedTap';
import { cleanMarkup } from '#kit/document/markup/cleanMarkup';
import { pictureAddress } from '#kit/files/pictureAddress';
import type { LeafletMap, Marker } from '#kit/map/map';
import { type GivenLocation, type MarkedLocation, placeOf } from '#kit/views/places';
import { ViewLoads } from '#kit/views/viewLoads';
import { FactoryWidget } from '#kit/widgetFactory/widgetFactory';
import type { FailedLoad } from '#kit/widgets/failedLoad';
import { touchRequests } from '#kit/widgets/requests/touchRequests';
import { viewRequest } from '#kit/widgets/requests/viewRequest';
import { systemPreferences } from '#metadata/preferences/preferences';
import type { AppEventRegistry } from '#workspace/widgets/appEvents';
import type { ViewMetadata } from '#workspace/widgets/viewRecords';
import type { MultiView } from '../../widgets/multiView/multiView';
import './mapWidget.css';

export interface MapOptions {
  /** The map is drawn into this element. */
  parent: HTMLElement;
  utilityScope: { widgetID: string; appEventRegistry: AppEventRegistry };
  viewConf: { widgetID: string; VIEW_MD: ViewMetadata };
  failedLoad?: FailedLoad;
}

const zoom = 3;

type MapLibrary = typeof import('#kit/map/map');

/** The map's library is large, so it comes with the first map. */
let library: MapLibrary | undefined;

/** Marks the places of its records on a map, or those that business code names. */
export class MapWidget extends FactoryWidget<MapOptions> {
  declare parentElem: HTMLElement;
  declare widgetID: string;
  /** Finds a marker by latitude and longitude, joined by "|". */
  declare markers: Record<string, Marker>;
  mainList?: GivenLocation[];
  private holder?: HTMLElement;
  /**
   * The number of setMarkers calls so far, by which a waiting call notices a newer one.
   */
  declare private drawings: number;
  private closeMap?: () => void;

  protected override _init(): void {
    const { parent, utilityScope, viewConf, failedLoad } = this.options;
    this.parentElem = parent;
    this.widgetID = utilityScope.widgetID;
    this.markers = {};
    this.drawings = 0;
    // closeMap is looked up only when the widget ends, so this closes whichever map is the current
    // one by then.
    this.own(() => this.closeMap?.());
    const source = { widgetId: viewConf.widgetID, viewMd: viewConf.VIEW_MD };
    const loads = new ViewLoads(this, failedLoad, 'Map');
    loads.load(viewRequest(touchRequests.map, source), (value) => this.take(value));
  }

  createMapComponent(): void {
    this.holder = element('div', { id: 'map', class: 'map_holderCls map-holderCls' });
    this.parentElem.append(this.holder);
  }

  toLoadGoogleMap(): void {
    // Without records mainList is unset, so setMarkers falls back to its empty list and business
    // code is told of the empty map.
    this.setMarkers(this.mainList);
  }

  /**
   * Draws a new map with these places. Without any, business code may draw on it. Only the app's first map is drawn
   * later, when its library has loaded. Business code finds the markers of any other at once.
   */
  async setMarkers(locations: GivenLocation[] = []): Promise<void> {
    // If two calls wait for the library, the first remembers 1 and the second 2. When the first
    // goes on, it finds 2 in the field and leaves the drawing to the second.
    this.drawings += 1;
    const { drawings } = this;
    try {
      // Once the library is there, `??=` skips the await, and the map is complete before the call
      // returns. A failed import leaves the variable unset.
      library ??= await import('#kit/map/map');
      // The widget may also have ended during the wait, and a map drawn now would have nobody to
      // close it.
      if (this.hasEnded || drawings !== this.drawings) return;
      this.drawPlaces(library, locations);
    } catch (error) {
      // Failures of the import and of the drawing both end here, so callers that do not await the
      // promise get no rejection from them. The holder is still missing if business code called
      // before the answer and the import failed.
      LOGGER.error('The map cannot be shown.', error);
      this.holder?.replaceChildren(frameworkText('LBL_NO_MAPS_AVAILABLE'));
    }
  }

  renderNoDataMsg(): void {
    const message = element('div');
    message.innerHTML = cleanMarkup(VRB.getFWBundleValue('NO_INTERNET_MSG'));
    this.holder?.append(message);
  }

  private take(value: ListValue): void {
    const { records } = readListValue(value);
    if (records.length > 0) {
      // The order matters: latitude, longitude, then the title of the pin.
      this.mainList = records.map(({ LATITUDE, LONGITUDE, ADDRESS }) => [
        LATITUDE,
        LONGITUDE,
        ADDRESS,
      ]);
    }
    // Business code may have marked places before.
    if (!this.holder) this.createMapComponent();
    if (needs.networkState === 'ACTIVE') this.toLoadGoogleMap();
    else this.renderNoDataMsg();
  }

  private drawPlaces(library: MapLibrary, locations: GivenLocation[]): void {
    if (!this.holder) this.createMapComponent();
    const holder = this.holder as HTMLElement;
    // The previous map has to let go of the holder before a new one is drawn into the same
    // element. Emptying it also removes a message that an earlier attempt left there.
    this.closeMap?.();
    holder.replaceChildren();
    const { map, close } = library.drawMap(holder, {
      zoom,
      tiles: systemPreferences.getMapTilesUri(),
      kind: 'hybrid',
    });
    this.closeMap = close;
    // A location without a usable place yields undefined, which becomes an empty list and drops
    // out. Three locations with one unusable among them give two pins.
    const markers = locations.flatMap((location) => this.mark(library, map, location) ?? []);
    library.fitPins(map, markers);
    // Counts the locations given, not the pins drawn, so the event is not raised when places were
    // given but none was usable.
    if (locations.length > 0) return;
    const multiView = this.options.utilityScope.appEventRegistry.getMVObj() as
      | MultiView
      | undefined;
    multiView?.raiseEvent(VWEC.AFTER_DATA_LOAD, [map]);
  }

  private mark(library: MapLibrary, map: LeafletMap, location: GivenLocation): Marker | undefined {
    const place = placeOf(location);
    if (!place) return undefined;
    // A location may also be a plain list such as [27.2, 78, 'Agra']. It has none of these
    // members, so its pin gets an empty label and does not react to taps.
    const { label, icon, callback } = location as MarkedLocation;
    const marker = library.addPin(map, place, {
      label: String(label ?? ''),
      picture: pictureAddress(icon),
      isTappable: Boolean(callback),
    });
    if (callback) {
      const tell = () => {
        // Asks the marker at the time of the tap, so business code gets numbers even if it gave
        // texts.
        const { lat: latitude, lng: longitude } = marker.getLatLng();
        callback({ latitude, longitude, map, marker });
      };
      marker.on('click', everyTap(tell));
    }
    // Latitude 18.5 and longitude 73.9 give the key "18.5|73.9". Two locations at the same place
    // both get a pin, but the key finds only the later one.
    this.markers[`${place.latitude}|${place.longitude}`] = marker;
    return marker;
  }
}

publish('init.MapView', MapWidget);
