import {
  map as createMap,
  divIcon,
  type Map as LeafletMap,
  type Marker,
  marker,
  type Popup,
  popup,
  tileLayer,
} from 'leaflet';
import 'leaflet/dist/leaflet.css';
import type { Place } from '../views/places';
import './map.css';

export type { LeafletMap, Marker };

const zoom = 3;

const pin = divIcon({
  className: 'vq-map-pin',
  iconSize: [24, 24],
  iconAnchor: [12, 24],
  popupAnchor: [0, -24],
});

/** Text, since it comes from a record. */
export function describe(address: string): HTMLElement {
  const description = document.createElement('div');
  description.textContent = `Address: ${address}`;
  return description;
}

export interface MapSettings {
  zoom: number;
  /** Has the placeholders {z}, {x} and {y}. Without it the pins stand on a plain ground. */
  tiles?: string | null;
  /** Runs each time that all tiles in sight have come. */
  onTiles?(): void;
}

/** Draws a map without places, which follows the size of its box. */
export function drawMap(holder: HTMLElement, { zoom, tiles, onTiles }: MapSettings) {
  const map = createMap(holder, { center: [0, 0], zoom });
  map.attributionControl.setPrefix(false);
  // The addresses open upwards, and need the room there.
  map.zoomControl.setPosition('bottomright');
  if (tiles) {
    const layer = tileLayer(tiles);
    if (onTiles) layer.on('load', onTiles);
    layer.addTo(map);
  }
  // It may have been drawn while its tab was hidden.
  const watcher = new ResizeObserver(() => map.invalidateSize({ animate: false }));
  watcher.observe(holder);
  const close = () => {
    watcher.disconnect();
    map.remove();
  };
  return { map, close };
}

export function addPin(map: LeafletMap, { latitude, longitude, address }: Place): Marker {
  // A pin without an address lets taps through to those below it.
  const options = { icon: pin, title: address, alt: address, interactive: address !== '' };
  return marker([latitude, longitude], options).addTo(map);
}

/** Opens a window at a pin, beside those that are open. */
export function openNote(map: LeafletMap, at: Marker, content: HTMLElement): Popup {
  return popup({ autoClose: false, closeOnClick: false, offset: pin.options.popupAnchor })
    .setLatLng(at.getLatLng())
    .setContent(content)
    .addTo(map);
}

/** Shows the places on a map, and returns what closes it. */
export function openMap(holder: HTMLElement, places: Place[], tiles?: string | null): () => void {
  const { map, close } = drawMap(holder, { zoom, tiles });
  for (const place of places) {
    const { latitude, longitude, address } = place;
    const icon = addPin(map, place);
    if (address) icon.bindPopup(describe(address));
    map.setView([latitude, longitude], zoom, { animate: false });
  }
  return close;
}
