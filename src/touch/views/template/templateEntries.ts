import type { EntryPlace } from '#kit/document/entries';
import { controlAt } from '#kit/document/markup/controls';
import type { TemplateWidget } from './templateWidget';

/**
 * Describes what the user enters into the fields of a template. When further records join those on the screen, the fields
 * are drawn again, and keep what was typed.
 */
export function entriesIn(view: TemplateWidget): EntryPlace {
  const recordAt = (part: Element) =>
    view.listData[Number(controlAt(part, '[data-row-index]')?.dataset.rowIndex)];
  return {
    area: view.parentElem,
    fields: '[data-input="true"]',
    buttons: '[data-single-click="true"]',
    follow(field) {
      const record = recordAt(field);
      return () => (record ? view.listData.includes(record) : field.isConnected);
    },
    rowAt: recordAt,
  };
}
