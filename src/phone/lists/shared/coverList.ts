import { VQLOADMASKMANAGER } from '#core/masks/loadMaskManager';
import { $ } from '#kit/document/jquery';

/** Covers a list with a load mask. The returned function removes it. */
export function coverList(list: HTMLElement, text: string): () => void {
  const mask = $(list);
  VQLOADMASKMANAGER.initiateLoadMask(mask, text, mask);
  return () => VQLOADMASKMANAGER.hideLoadMask(mask, mask);
}
