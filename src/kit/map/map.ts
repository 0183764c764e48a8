import {
  Control,
  map as createMap,
  divIcon,
  type Map as LeafletMap,
  latLngBounds,
  type Marker,
  marker,
  type Popup,
  popup,
  tileLayer,
} from 'leaflet';
import { isSecondTap } from '#core/events/secondTap';
import { frameworkText } from '#core/texts/frameworkText';
import { everyTap } from '../document/gestures/repeatedTap';
import 'leaflet/dist/leaflet.css';
import type { MapKind, MapTiles } from '#metadata/preferences/systemSettings';
import type { Place } from '../views/places';
import { addKindChoice, offeredKinds } from './kindChoice';
import { addPanButtons } from './panButtons';
import './map.css';

export type { LeafletMap, Marker };

const zoom = 3;

const pin = divIcon({
  className: 'vq-map-pin',
  iconSize: [24, 24],
  iconAnchor: [12, 24],
  popupAnchor: [0, -24],
});

/** The address comes from a record, so it is inserted as text. */
export function describe(address: string): HTMLElement {
  const description = document.createElement('div');
  description.textContent = `${frameworkText('LBL_ADDRESS', 'Address')}: ${address}`;
  return description;
}

export interface MapSettings {
  zoom: number;
  /** Without any, the map has no pictures behind its pins. */
  tiles?: MapTiles | null;
  /** The road map by default, which also stands in for a kind without tiles. */
  kind?: MapKind;
  /** The user can choose among the kinds that have tiles. */
  offersKinds?: boolean;
  /** Runs each time that all visible tiles have loaded, and at once if there are none. */
  onTiles?(): void;
}

function drawTiles(map: LeafletMap, settings: MapSettings): void {
  const { tiles, kind = 'roadmap', offersKinds, onTiles = () => {} } = settings;
  const addresses = typeof tiles === 'string' ? { roadmap: tiles } : { ...tiles };
  const address = addresses[kind] || addresses.roadmap;
  if (!address) {
    onTiles();
    return;
  }
  const layer = tileLayer(address).on('load', onTiles).addTo(map);
  const kinds = offeredKinds.filter((one) => addresses[one]);
  if (!offersKinds || kinds.length < 2) return;
  const choose = (chosen: MapKind) => layer.setUrl(addresses[chosen] ?? address);
  addKindChoice(map, { kinds, current: kind, choose });
}

/** One finger scrolls the page, as the wheel does. The mouse moves the map, and so do two fingers. */
function leaveScrolling(map: LeafletMap): void {
  const decide = ({ pointerType }: PointerEvent) => {
    if (pointerType === 'touch') map.dragging.disable();
    else map.dragging.enable();
  };
  // The library hears of the press only after this.
  map.getContainer().addEventListener('pointerdown', decide, { capture: true });
}

/** Draws a map without pins, which follows the size of its box. */
export function drawMap(holder: HTMLElement, settings: MapSettings) {
  const map = createMap(holder, {
    center: [0, 0],
    zoom: settings.zoom,
    zoomControl: false,
    scrollWheelZoom: false,
  });
  leaveScrolling(map);
  map.attributionControl.setPrefix(false);
  const buttons = new Control.Zoom({
    // The addresses open above the pins, and need the room there.
    position: 'bottomright',
    zoomInTitle: frameworkText('LBL_ZOOM_IN', 'Zoom in'),
    zoomOutTitle: frameworkText('LBL_ZOOM_OUT', 'Zoom out'),
  });
  buttons.addTo(map);
  drawTiles(map, settings);
  // The map may have been drawn while its tab was hidden.
  const watcher = new ResizeObserver(() => map.invalidateSize({ animate: false }));
  watcher.observe(holder);
  const close = () => {
    watcher.disconnect();
    map.remove();
  };
  return { map, close };
}

/** What a pin shows besides its position. */
export interface PinLook {
  label?: string;
  /** The address of a picture, which replaces the pin. */
  picture?: string;
  /**
   * Taps on a pin without an address reach those below it, unless the pin reacts to taps itself.
   */
  isTappable?: boolean;
  /** The user can move the pin. */
  isDraggable?: boolean;
}

function lookOf({ label, picture }: PinLook) {
  if (!label && !picture) return pin;
  const content = document.createElement('span');
  if (picture) content.append(Object.assign(new Image(), { src: picture, alt: '' }));
  if (label) {
    const text = document.createElement('span');
    text.textContent = label;
    content.append(text);
  }
  const className = `vq-map-pin${picture ? ' has-picture' : ''}`;
  return divIcon({ ...pin.options, className, html: content });
}

export function addPin(map: LeafletMap, place: Place, look: PinLook = {}): Marker {
  const { latitude, longitude, address } = place;
  const { isDraggable: draggable = false } = look;
  const interactive = draggable || (look.isTappable ?? address !== '');
  const options = { icon: lookOf(look), title: address, alt: address, interactive, draggable };
  return marker([latitude, longitude], options).addTo(map);
}

/** Shows all pins at once, but zooms in no further than to a part of a town. */
export function fitPins(map: LeafletMap, pins: Marker[]): void {
  if (pins.length === 0) return;
  if (map.getSize().x === 0) {
    // The map is hidden, as in a carousel.
    map.once('resize', () => fitPins(map, pins));
    return;
  }
  const bounds = latLngBounds(pins.map((one) => one.getLatLng()));
  // A pin is drawn above its position.
  map.fitBounds(bounds, {
    paddingTopLeft: [24, 40],
    paddingBottomRight: [24, 24],
    maxZoom: 15,
    animate: false,
  });
}

/** Opens a window at a pin. Other open windows stay. */
export function openNote(map: LeafletMap, at: Marker, content: HTMLElement): Popup {
  return popup({ autoClose: false, closeOnClick: false, offset: pin.options.popupAnchor })
    .setLatLng(at.getLatLng())
    .setContent(content)
    .addTo(map);
}

interface MapUse extends Pick<PinLook, 'isDraggable'>, Pick<MapSettings, 'offersKinds'> {
  /** The map has buttons that move it. */
  hasPanButtons?: boolean;
  /** When a pin shows its address, the map centres on it at this zoom level. */
  zoomToPin?: number;
}

/** Shows the places on a map. The returned function closes it. */
export function openMap(
  holder: HTMLElement,
  places: Place[],
  tiles?: MapTiles | null,
  { isDraggable, offersKinds, hasPanButtons, zoomToPin }: MapUse = {},
): () => void {
  const { map, close } = drawMap(holder, { zoom, tiles, offersKinds });
  if (hasPanButtons) addPanButtons(map);
  for (const place of places) {
    const { latitude, longitude, address } = place;
    const icon = addPin(map, place, { isDraggable });
    icon.on(
      'click',
      everyTap(({ originalEvent }) => {
        // Without this, every second click would close the address, also that of a hasty user.
        if (zoomToPin || isSecondTap(originalEvent)) icon.closePopup();
      }),
    );
    if (zoomToPin) icon.on('popupopen', () => map.setView(icon.getLatLng(), zoomToPin));
    if (address) icon.bindPopup(describe(address));
    map.setView([latitude, longitude], zoom, { animate: false });
  }
  return close;
}
