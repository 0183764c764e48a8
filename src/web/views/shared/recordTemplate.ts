import type { Owner } from '#core/components/lifetime';
import type { StoreRecord } from '#core/store/storeRecord';
import { keepChoicesApart } from '#kit/document/templates/templateForms';
import { readTemplateConfig } from '#kit/views/templateConfig';
import { compile, withCompiler } from '#workspace/templates/engine';

type Drawer = Pick<Owner, 'own' | 'whileAlive'>;

/** Rows of a table would be lost anywhere but in a template element. */
function parse(view: Drawer, markup: string): DocumentFragment {
  const holder = document.createElement('template');
  holder.innerHTML = markup;
  keepChoicesApart(view, holder.content);
  return holder.content;
}

/** A template has one outer element, whose content alone is shown. */
function contentOf(view: Drawer, markup: string): DocumentFragment {
  const content = document.createDocumentFragment();
  content.append(...(parse(view, markup).firstElementChild?.childNodes ?? []));
  return content;
}

/**
 * Draws each record through the template, writes its index into it, and calls back with what was drawn: at once, or
 * when the compiler has loaded.
 */
export function drawRecords(
  view: Drawer,
  template: unknown,
  records: StoreRecord[],
  show: (drawn: DocumentFragment[]) => void,
  /** The index in the store of the first of these records. */
  first = 0,
): void {
  withCompiler(
    view.whileAlive(() => {
      const draw = compile(readTemplateConfig(template));
      show(
        records.map((record, position) => {
          record.RECORD_CURR = first + position;
          return contentOf(view, draw(record));
        }),
      );
    }),
  );
}

/** Draws a whole template without a record. The user sees blanks, not the names of the columns. */
export function drawEmpty(
  view: Drawer,
  template: unknown,
  show: (drawn: DocumentFragment) => void,
): void {
  withCompiler(view.whileAlive(() => show(parse(view, compile(readTemplateConfig(template))({})))));
}
