import type { WidgetInterface } from '#core/communication/appMVRegistry';
import { isFunction } from '#core/values/kinds';
import type { RendererObject } from '#workspace/widgets/widgets';
import type { UtilityView } from '../../views/utilityView';
import type { Portlet } from './portlet';

export interface WidgetObject extends RendererObject, WidgetInterface {
  readonly portlet: Portlet;
}

/**
 * Returns what business code gets as the object of a widget. It has the members of the widget as a whole, of its view,
 * and of what draws that. Each is read when it is asked for, since a refresh builds another view, and a list has another
 * store for each page.
 */
export function createWidgetObject(portlet: Portlet): WidgetObject {
  const read = (name: string | symbol): unknown => {
    const { mvConf } = portlet;
    const view = mvConf?.viewObj as UtilityView<object> | undefined;
    for (const part of [mvConf, view?.drawing, view]) {
      const member: unknown = part && Reflect.get(part, name);
      if (member !== undefined) return isFunction(member) ? member.bind(part) : member;
    }
    return undefined;
  };
  return new Proxy<WidgetObject>(
    { portlet },
    {
      has: (own, name) => name in own || read(name) !== undefined,
      get: (own, name) => (name in own ? Reflect.get(own, name) : read(name)),
    },
  );
}
