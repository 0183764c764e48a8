import type { Component, Item } from '#core/components/component';
import type { Component as ToolkitComponent } from '../toolkit/base/component';

/** Makes a component of the toolkit an item of one of the framework. When one of the two ends, so does the other. */
export function holdComponent(holder: Component, held: ToolkitComponent): void {
  // The framework only uses the item's `parentCt`.
  holder.addItem(held as unknown as Item);
  holder.own(() => held.destroy());
  held.on('destroy', () => holder.destroy());
}
