import type { Component } from '../toolkit/base/component';
import type { WidgetOwner } from '../widgets/owner';
import type { ToolTarget } from '../widgets/widget';

/** The tools of a frame ask for these. The menu that switches between widgets is made by the panel itself. */
export type FrameTools = Omit<ToolTarget, 'getSwitchMenu'>;

type Operations = Record<string, ((...given: unknown[]) => unknown) | undefined>;

/** Each call goes on only when the next component has the operation. */
function pass(component: Component, names: string[], findNext: () => object | undefined): void {
  for (const name of names) {
    const call = (...given: unknown[]) =>
      (findNext() as Operations | undefined)?.[name]?.(...given);
    Object.assign(component, { [name]: call });
  }
}

/** Gives a component operations that ask its owner for the same. They do nothing while it isn't heard. */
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
  'getSwitchChartIcon',
  'getSwitchViewIcon',
];

/** Gives a component the operations of a frame's tools, which work on the widget that shows in it. */
export function passToWidget(component: Component, findWidget: () => FrameTools | undefined): void {
  pass(component, toolCalls, findWidget);
}
