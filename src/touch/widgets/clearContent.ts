import { $ } from '#kit/document/jquery';

/** The class of the element for a widget's date filter, which is there before the filter's form. */
export const dateFilterClass = 'widget-date-filter';

/** Business code may put the filter's form there itself. */
const dateFilter = `.${dateFilterClass}, [id="WUX_FILTER_FORM"]`;

export const hasDateFilterForm = (host: Element): boolean =>
  Boolean(host.querySelector(dateFilter));

/** Empties the element of a view, except for the widget's date filter. */
export function clearContent(host: Element): void {
  $(host)
    .contents()
    .filter(
      (_, node) =>
        !(node instanceof Element && (node.matches(dateFilter) || hasDateFilterForm(node))),
    )
    .remove();
}
