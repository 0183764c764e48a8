import { vq } from '#core/root';

/** Only some bindings have a list of their windows. */
interface Windows {
  getActiveModalWindow(): { hideModal(): void } | undefined;
}

export function closeActiveWindow(): void {
  const windows = vq.lib.modalmgr as Windows | undefined;
  windows?.getActiveModalWindow()?.hideModal();
}
