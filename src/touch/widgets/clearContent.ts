import { $ } from '#kit/document/jquery';

/** Empties the place of a view. The widget's date filter stands there too, and stays. */
export function clearContent(place: Element): void {
  const dateFilter = '[id="WUX_FILTER_FORM"]';
  $(place)
    .contents()
    .filter(
      (_, node) => !(node instanceof Element && $(node).find(dateFilter).addBack(dateFilter)[0]),
    )
    .remove();
}
