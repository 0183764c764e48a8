import { $ } from '#kit/document/jquery';

/** Is on the element that holds a widget's date filter, from the time before its form has come. */
export const dateFilterClass = 'widget-date-filter';

/** Business code may put the filter's form there itself. */
const dateFilter = `.${dateFilterClass}, [id="WUX_FILTER_FORM"]`;

export const hasDateFilterForm = (place: Element): boolean =>
  Boolean(place.querySelector(dateFilter));

/** Empties the place of a view. The widget's date filter stands there too, and stays. */
export function clearContent(place: Element): void {
  $(place)
    .contents()
    .filter(
      (_, node) =>
        !(node instanceof Element && (node.matches(dateFilter) || hasDateFilterForm(node))),
    )
    .remove();
}
