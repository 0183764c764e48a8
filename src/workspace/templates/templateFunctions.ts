import type { HelperOptions } from 'handlebars';
import { isArray } from '../../core/values/tests';
import { compile, engine } from './engine';

/** Renders the block for each record, which learns its place in rows of so many. */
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

/** How many of the twelve grid columns a field's label gets, or the field itself. */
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

const contextButtons = compile(`<div class="pull-right buttons-action context-button-group">
  {{#each this}}
  <button type="button" class="btn btn-primary btn-{{BUTTON_CLS}} btn-md btnfixwd" data-context-id="{{MENU_ID}}">
    <span class="iconbtn" aria-hidden="true"></span> <span class="btntxt">{{TITLE}}</span>
  </button>
  {{/each}}
</div>`);

/** The context menu's entries that are drawn as buttons. Templates also name a template, which is not used. */
function attachContextMenu(...given: unknown[]) {
  const { data } = given.at(-1) as HelperOptions;
  const type = given.length > 2 && given[1] ? String(given[1]).toUpperCase() : 'BUTTON';
  const items: ContextMenuItem[] = data.root?.contextMenu ?? [];
  return new engine.SafeString(contextButtons(items.filter(({ TYPE }) => TYPE === type)));
}

engine.registerHelper({ everyNth, getFieldLabelPropostion, attachContextMenu });
