import { VQLOADMASKMANAGER } from '#core/masks/loadMaskManager';
import { $ } from '#kit/document/jquery';

/** Puts a load mask over a list, and returns what takes it away. */
export function coverList(list: HTMLElement, text: string): () => void {
  const mask = $(list);
  VQLOADMASKMANAGER.initiateLoadMask(mask, text, mask);
  return () => VQLOADMASKMANAGER.hideLoadMask(mask, mask);
}
