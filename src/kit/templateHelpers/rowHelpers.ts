import type { HelperOptions } from 'handlebars';

/** Renders the block and gives its first element an attribute. */
const markFirst = (attribute: string) =>
  function (this: unknown, { fn }: HelperOptions): string {
    return fn(this).replace(/<[a-z][^\s/>]*/i, `$& ${attribute}="true"`);
  };

/** What the templates of rows call, to make their elements answer taps and to count on. */
export const rowHelpers = {
  setSingleClick: markFirst('data-single-click'),
  setLongTap: markFirst('data-context-click'),

  /** The number of a row that comes below others, in the element with the given id. */
  incrIndex({ hash, data }: HelperOptions): number {
    const shown = document
      .getElementById(hash.id)
      ?.querySelectorAll<HTMLElement>('[data-row-index]');
    const last = shown?.[shown.length - 1];
    return last ? Number.parseInt(last.dataset.rowIndex ?? '', 10) + data.index + 1 : data.index;
  },
};
