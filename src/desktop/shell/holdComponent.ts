import type { Component, Item } from '#core/components/component';
import type { Component as ToolkitComponent } from '../toolkit/base/component';

/** Makes a component of the toolkit an item of one of the framework, and ends the two together. */
export function holdComponent(holder: Component, held: ToolkitComponent): void {
  // The framework asks an item only for its `parentCt`.
  holder.addItem(held as unknown as Item);
  holder.own(() => held.destroy());
  held.on('destroy', () => holder.destroy());
}
