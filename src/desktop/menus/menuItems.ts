import { publish } from '#core/registries/publish';
import { menuTrees } from '#kit/menus/menuTrees';
import type { Component } from '../toolkit/base/component';
import { findInWorkspace } from '../workspaces/findInWorkspace';
import { generateMenu, initiateMenuGeneration } from './dropDownMenus';
import { callFormContainerHandler, menuclickHandler } from './menuClicks';
import { buttonLoadHandler, getMenuTools } from './menuTools';

/** Finds a tool in the menu bar of the workspace on show. */
export function getMenuToolById(itemId: string): Component | null {
  return findInWorkspace(itemId) ?? null;
}

publish('vq.menuitems.metadata', {
  getItems: menuTrees,
  getMenuToolById,
  buttonLoadHandler,
  eventRasiedTimeStamp: null,
  menuclickHandler,
  /** Says whether a loop over the entries, in either direction, has a next one. */
  hasNextMenu: (index: number, count: number, isRightToLeft?: boolean): boolean =>
    isRightToLeft ? index > -1 : index < count,
  getMenuTools,
  initiateMenuGeneration,
  generateMenu,
  callFormContainerHandler,
});
