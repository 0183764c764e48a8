import type { Component } from '../toolkit/base/component';
import type { WidgetOwner } from '../widgets/owner';
import type { ToolTarget } from '../widgets/widget';

/**
 * The methods that the tools of a frame call, except for the menu that switches between widgets. The panel makes that
 * itself.
 */
export type FrameTools = Omit<ToolTarget, 'getSwitchMenu'>;

type Operations = Record<string, ((...given: unknown[]) => unknown) | undefined>;

/** Adds methods that call the same method of the next component, if that has it. */
function pass(component: Component, names: string[], findNext: () => object | undefined): void {
  for (const name of names) {
    const call = (...given: unknown[]) =>
      (findNext() as Operations | undefined)?.[name]?.(...given);
    Object.assign(component, { [name]: call });
  }
}

/** Adds methods that call those of the component's owner. They do nothing while `isHeard` returns false. */
export function passToOwner(
  component: Component,
  names: Exclude<keyof WidgetOwner, 'getToolsMap'>[],
  isHeard = (): boolean => true,
): void {
  const findOwner = () => (isHeard() ? (component.owner as WidgetOwner | undefined) : undefined);
  pass(component, names, findOwner);
  Object.assign(component, { getToolsMap: () => findOwner()?.getToolsMap?.() ?? {} });
}

const toolCalls: (keyof FrameTools)[] = [
  'getToolsMenuItems',
  'handleToolAction',
  'getCustomToolsMenuItems',
  'handleCustomToolAction',
  'getPreferenceMenuItems',
  'getTbarConf',
  'getSwitchChartIcon',
  'getSwitchViewIcon',
];

/** Adds the methods that the tools of a frame call. They call those of the widget on show. */
export function passToWidget(component: Component, findWidget: () => FrameTools | undefined): void {
  pass(component, toolCalls, findWidget);
}
