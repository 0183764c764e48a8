import { vi } from 'vitest';
import type { ItemDefinition } from '../contract/definition';
import type { ItemConfig } from '../contract/itemConfig';
import type { FormManager } from '../manager/formManager';
import { FormModel } from '../model/formModel';
import { FormScreenView } from '../screenView/formScreenView';

export const item = (itemId: string, itemType = 'TEXT', more?: ItemDefinition): ItemDefinition => ({
  itemId,
  itemType,
  ...more,
});

/** Replaces the manager of the form "MAIN", with a real model and screen view. */
export function liveForm(members?: Partial<FormManager>) {
  const screenView = new FormScreenView('MAIN');
  const reports = vi.spyOn(screenView, 'updateItemInfo');
  const model = new FormModel({});
  const manager = { formId: 'MAIN', model, screenView, ...members } as FormManager;
  return { manager, reports, services: { manager, model, screenView } };
}

/** Returns the items below a configuration, at any depth, by item id. */
export const itemsOf = ({ children = [] }: ItemConfig): Record<string, ItemConfig | undefined> =>
  Object.assign(
    {},
    ...children.map((child) => ({ [child.itemId ?? '']: child, ...itemsOf(child) })),
  );
