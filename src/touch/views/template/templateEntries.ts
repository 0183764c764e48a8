import { controlAt } from '#kit/document/markup/controls';
import type { EntryPlace } from '#kit/leaving/entries';
import { templateEntries } from '#kit/leaving/templateEntries';
import { dateFilterClass } from '../../widgets/clearContent';
import { barButtons } from '../barButtons';
import type { TemplateWidget } from './templateWidget';

/** Describes what the user enters into the content of a view. The widget's date filter stands beside that. */
export function entriesInContent(content: HTMLElement): ReturnType<typeof templateEntries> {
  const place = templateEntries(content, barButtons);
  return { ...place, fields: `${place.fields}:not(.${dateFilterClass} *)` };
}

/**
 * Describes what the user enters into the fields of a template. When further records join those on the screen, the fields
 * are drawn again, and keep what was typed.
 */
export function entriesIn(view: TemplateWidget): EntryPlace {
  const place = entriesInContent(view.parentElem);
  return {
    ...place,
    follow(field) {
      const record = view.listData[Number(controlAt(field, '[data-row-index]')?.dataset.rowIndex)];
      return record ? () => view.listData.includes(record) : place.follow(field);
    },
  };
}
