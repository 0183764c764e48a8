import { vq } from '#core/root';

/** The router follows the address, and the back key leads back. */
export function openByAddress({ dataset }: HTMLElement): void {
  vq.HashManager?.setHash({ WORKSPACE_ID: dataset.itemid });
}
