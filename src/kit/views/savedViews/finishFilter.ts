import type { ListView } from '#workspace/contract/listView';

/** Goes on once the filter that the user has typed beside the records is part of the view's state. Few views have one. */
export function finishFilter(
  view: Pick<ListView, 'finishFilter'> | undefined,
  goOn: () => void,
): void {
  if (view?.finishFilter) view.finishFilter(goOn);
  else goOn();
}
