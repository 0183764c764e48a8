import type { HelperOptions } from 'handlebars';
import { isArray } from '#core/values/kinds';
import { engine } from './engine';

/** Renders the block for each record, and tells it its position in rows of this length. */
function everyNth(records: object[] | undefined, step: number, { fn }: HelperOptions): string {
  if (!isArray(records)) return '';
  return records
    .map((record, index) => {
      const isModZero = index % step === 0;
      const isModZeroNotFirst = isModZero && index > 0;
      return fn({ ...record, isModZero, isModZeroNotFirst, isLast: index === records.length - 1 });
    })
    .join('');
}

interface FieldData {
  metadata?: { totalColumns?: number | string };
  formManager?: { labelFieldPropostion?: Record<string, unknown[]> };
}

/** Returns how many of the twelve grid columns a field's label has, or the field itself. */
function getFieldLabelPropostion({ metadata, formManager }: FieldData, kind: string) {
  const isLabel = kind === 'label';
  const shares = formManager?.labelFieldPropostion?.[`COL_${metadata?.totalColumns}`];
  return String(shares?.[isLabel ? 0 : 1] ?? '') || (isLabel ? 3 : 9);
}

interface ContextMenuItem {
  TYPE: string;
  MENU_ID: string;
  TITLE: string;
  BUTTON_CLS: string;
}

/** The button is in rows whose templates are precompiled, and these must not need the compiler. */
function contextButton(item: ContextMenuItem): string {
  const [id, style, title] = [item.MENU_ID, item.BUTTON_CLS, item.TITLE].map((text) =>
    engine.escapeExpression(text),
  );
  return [
    `<button type="button" class="btn btn-primary btn-${style} btn-md btnfixwd" data-context-id="${id}">`,
    `<span class="iconbtn" aria-hidden="true"></span> <span class="btntxt">${title}</span>`,
    '</button>',
  ].join('');
}

/**
 * Returns the entries of the context menu that are drawn as buttons. Templates also name a
 * template, which is not used.
 */
function attachContextMenu(...given: unknown[]) {
  const { data } = given.at(-1) as HelperOptions;
  const type = given.length > 2 && given[1] ? String(given[1]).toUpperCase() : 'BUTTON';
  const items: ContextMenuItem[] = data.root?.contextMenu ?? [];
  const buttons = items.filter(({ TYPE }) => TYPE === type).map(contextButton);
  return new engine.SafeString(
    `<div class="pull-right buttons-action context-button-group">${buttons.join('')}</div>`,
  );
}

engine.registerHelper({ everyNth, getFieldLabelPropostion, attachContextMenu });
