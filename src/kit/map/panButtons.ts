import type { Map as LeafletMap } from 'leaflet';
import { frameworkText } from '#core/texts/frameworkText';
import { element } from '../document/element';
import { everyTap } from '../document/gestures/repeatedTap';
import { addControlBar } from './controlBar';

/** Each has the key of its name, the name if the server has none, and where it moves to. */
const buttons = [
  { key: 'LBL_MOVE_UP', name: 'Up', sign: '↑', across: 0, down: -1 },
  { key: 'LBL_MOVE_LEFT', name: 'Left', sign: '←', across: -1, down: 0 },
  { key: 'LBL_MOVE_RIGHT', name: 'Right', sign: '→', across: 1, down: 0 },
  { key: 'LBL_MOVE_DOWN', name: 'Down', sign: '↓', across: 0, down: 1 },
];

/** Puts buttons on the map that move it by a third of what it shows. */
export function addPanButtons(map: LeafletMap): void {
  const bar = buttons.map(({ key, name, sign, across, down }) => {
    const label = frameworkText(key, name);
    const button = element('button', { type: 'button', 'aria-label': label }, sign);
    button.addEventListener(
      'click',
      everyTap(() => {
        const { x, y } = map.getSize();
        map.panBy([(across * x) / 3, (down * y) / 3]);
      }),
    );
    return button;
  });
  addControlBar(map, 'topright', 'vq-map-pan', bar);
}
