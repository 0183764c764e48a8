import { Control, type ControlPosition, DomEvent, type Map as LeafletMap } from 'leaflet';
import { element } from '../document/element';

/** Puts buttons on the map. */
export function addControlBar(
  map: LeafletMap,
  position: ControlPosition,
  className: string,
  buttons: HTMLButtonElement[],
): void {
  const bar = element('div', { class: `leaflet-bar ${className}` }, ...buttons);
  // Otherwise a double click on a button would zoom in.
  DomEvent.disableClickPropagation(bar);
  const control = new Control({ position });
  control.onAdd = () => bar;
  control.addTo(map);
}
