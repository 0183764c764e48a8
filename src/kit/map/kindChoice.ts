import type { Map as LeafletMap } from 'leaflet';
import { frameworkText } from '#core/texts/frameworkText';
import type { MapKind } from '#metadata/preferences/systemSettings';
import { element } from '../document/element';
import { onFirstTap } from '../document/gestures/repeatedTap';
import { addControlBar } from './controlBar';

/** The kinds among which the user can choose, each with the key of its name, and the name if the server has none. */
const names = {
  roadmap: ['LBL_ROAD_MAP', 'Road map'],
  terrain: ['LBL_TERRAIN', 'Terrain'],
  satellite: ['LBL_SATELLITE', 'Satellite'],
} as const;

type OfferedKind = keyof typeof names;

export const offeredKinds = Object.keys(names) as OfferedKind[];

interface KindChoice {
  kinds: OfferedKind[];
  /** The kind on show. */
  current: MapKind;
  choose(kind: OfferedKind): void;
}

/** Puts a button for each of these kinds on the map. */
export function addKindChoice(map: LeafletMap, { kinds, current, choose }: KindChoice): void {
  const buttons = kinds.map((kind) => {
    const pressed = String(kind === current);
    const [key, name] = names[kind];
    const text = frameworkText(key, name);
    const button = element('button', { type: 'button', 'aria-pressed': pressed }, text);
    button.addEventListener(
      'click',
      onFirstTap(() => {
        for (const one of buttons) one.ariaPressed = String(one === button);
        choose(kind);
      }),
    );
    return button;
  });
  addControlBar(map, 'bottomleft', 'vq-map-kinds', buttons);
}
