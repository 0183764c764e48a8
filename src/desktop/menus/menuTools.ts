import { VWMC, VWMH } from '#core/registries/menuHandlers';
import { menuTrees } from '#kit/menus/menuTrees';
import type { MenuNode } from '#metadata/holders/menu';
import type { Component } from '../toolkit/base/component';
import type { Item } from '../toolkit/base/container';
import { hasEntries } from './dropDownMenus';
import './dropDownTool';
import { menuclickHandler } from './menuClicks';
import { entryOf, handlerConfigurationOf, type MenuEntry, nameOf } from './menuEntry';
import './menuTools.css';

/** The groups of a workspace's menu bar: at its start, in its centre and at its end. */
export type MenuToolGroups = [start: Item[], centre: Item[], end: Item[]];

/** Lets business code fill a tool when it has been drawn. */
export function buttonLoadHandler(tool: Component & MenuEntry): void {
  const configuration = { srcObj: tool, ...handlerConfigurationOf(tool) };
  VWMH.executeHandler(tool.itemId, VWMC.EVENT_LOAD, configuration);
}

function toolOf(node: MenuNode, workspaceId: string): Item {
  const { item_id, icon_ind, label_ind } = node;
  const name = nameOf(node, workspaceId);
  const tool = {
    ...entryOf(node, workspaceId),
    cls: 'vq-menu-tool',
    ...(icon_ind === 'Y' && { iconCls: `workspace_icon-default workspace_icon-${item_id}` }),
    ...(label_ind === 'Y' ? { text: name } : { tip: name }),
  };
  if (hasEntries(node)) return { ...tool, xtype: 'dropdowntool' };
  const listeners = { afterrender: buttonLoadHandler };
  return { ...tool, xtype: 'button', handler: menuclickHandler, listeners };
}

/**
 * Returns the tools of a workspace's menu bar. They are the same in each of its panels, and in both directions of
 * reading.
 */
export function getMenuTools(workspaceId: string, _panelId?: string): MenuToolGroups {
  const groups: MenuToolGroups = [[], [], []];
  const [start, centre, end] = groups;
  const tree = menuTrees().find(({ item_id }) => item_id === workspaceId);
  for (const node of tree?.child_nodes || []) {
    const { block_position } = node;
    const group = block_position === 'LEFT' ? start : block_position === 'CENTER' ? centre : end;
    group.push(toolOf(node, workspaceId));
  }
  return groups;
}
