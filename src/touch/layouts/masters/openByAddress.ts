import { vq } from '#core/root';

/** Opens the item's workspace by its address, so that the back key leads back. */
export function openByAddress({ dataset }: HTMLElement): void {
  vq.HashManager?.setHash({ WORKSPACE_ID: dataset.itemid });
}
