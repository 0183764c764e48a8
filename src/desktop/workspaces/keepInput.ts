import { leaving } from '#core/leaving/leaving';
import type { Component } from '../toolkit/base/component';
import type { Tabs } from '../toolkit/tabs/tabs';

/** Lets the user keep what they have entered in the open tab, which closes together with its forms. */
export function keepInput(tabs: Tabs): void {
  tabs.on('beforetabchange', (_: Tabs, next: Component, { element }: Component) => {
    return !leaving.isHeldBack(() => tabs.setActiveTab(next), element);
  });
}
