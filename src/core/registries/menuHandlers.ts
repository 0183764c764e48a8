import { isFunction } from '../values/kinds';
import { ownGlobal } from '../values/ownGlobal';
import { holderOf, publish } from './publish';
import { createRegistry } from './registry';

declare global {
  var VWMC: typeof menuEvents;
  var VWMH: typeof menuHandlers;
  /**
   * The number of seconds during which a second tap on a menu does nothing. The server's scripts
   * set it.
   */
  var MENUCLICKTIMESET: number | string | undefined;
}

const menuEvents = {
  EVENT_CLICK: 'EVENT_CLICK',
  EVENT_LOAD: 'EVENT_LOAD',
  EVENT_DRILL_DOWN_MENU: 'EVENT_DRILL_DOWN_MENU',
  MENU_PANEL: 'MENU_PANEL',
} as const;

const handlers = createRegistry<[menuId: string, event: string], unknown, object>(
  (menuId, event) => `${menuId}_${event}`,
  () => ({}),
);

let lastClick = Number.NEGATIVE_INFINITY;

/** Returns the milliseconds during which a second click does nothing. */
export const getClickPause = (): number => Number(ownGlobal('MENUCLICKTIMESET') ?? 1) * 1000;

/** All menus share the time of the last click, so that a double tap cannot open two screens. */
function isRepeatedClick(): boolean {
  const now = performance.now();
  if (now < lastClick + getClickPause()) return true;
  lastClick = now;
  return false;
}

/** Holds the handlers that replace the default actions of workspace menus. */
const menuHandlers = {
  ...handlers,
  executeHandler(menuId: string, event: string, configuration?: unknown): unknown {
    const isClick = event === menuEvents.EVENT_CLICK;
    if (isClick && isFunction(handlers.getHandler(menuId, event)) && isRepeatedClick()) return {};
    return handlers.executeHandler(menuId, event, configuration);
  },
};

export { menuEvents as VWMC, menuHandlers as VWMH };

publish('vq.workspace.menu.handler', holderOf(menuHandlers));
globalThis.VWMC = menuEvents;
globalThis.VWMH = menuHandlers;
