import { map as createMap, divIcon, marker, tileLayer } from 'leaflet';
import 'leaflet/dist/leaflet.css';
import type { Place } from '../views/places';
import './map.css';

const zoom = 3;

const pin = divIcon({
  className: 'vq-map-pin',
  iconSize: [24, 24],
  iconAnchor: [12, 24],
  popupAnchor: [0, -24],
});

/** Text, since it comes from a record. */
function describe(address: string): HTMLElement {
  const description = document.createElement('div');
  description.textContent = `Address: ${address}`;
  return description;
}

/**
 * Shows the places on a map and gives what closes it. The address of the tiles has the placeholders
 * {z}, {x} and {y}; without it the pins stand on a plain ground.
 */
export function openMap(holder: HTMLElement, places: Place[], tiles?: string | null): () => void {
  const map = createMap(holder, { center: [0, 0], zoom });
  map.attributionControl.setPrefix(false);
  // The addresses open upwards, and need the room there.
  map.zoomControl.setPosition('bottomright');
  if (tiles) tileLayer(tiles).addTo(map);
  for (const { latitude, longitude, address } of places) {
    // A pin without an address lets taps through to those below it.
    const options = { icon: pin, title: address, alt: address, interactive: address !== '' };
    const icon = marker([latitude, longitude], options).addTo(map);
    if (address) icon.bindPopup(describe(address));
    map.setView([latitude, longitude], zoom, { animate: false });
  }
  // It may have been drawn while its tab was hidden.
  const watcher = new ResizeObserver(() => map.invalidateSize({ animate: false }));
  watcher.observe(holder);
  return () => {
    watcher.disconnect();
    map.remove();
  };
}
