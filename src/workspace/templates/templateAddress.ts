import { needs } from '#core/needs';
import '#core/paths/templatePaths';
import { vq } from '#core/root';
import { getContextPath } from '#device/settings/settings';
import { lastPiece } from './fileNames';

/**
 * Templates name their partials by paths below the context root. In the app's package, that is a
 * folder.
 */
export function getManipulatedURL(address: string): string {
  if (!needs.isHybrid) return address;
  const root = `${getContextPath()}/`;
  const folder = vq.util.getFWTemplatePath();
  const below = folder.split(root)[1];
  return below && address.includes(below) && !address.includes(folder) ? root + address : address;
}

function announced(itemId: string): string {
  const elements = document.querySelectorAll(`[data-item-id="${itemId}"]`);
  return [...elements]
    .map((element) => element.textContent)
    .join('')
    .trim();
}

const afterQuestionMark = (text: string) => text.slice(text.lastIndexOf('?') + 1);

/**
 * A page may define the versions of its templates: one for each changed template, and one for all
 * others.
 */
export function prepareETag(address: string): string {
  const file = lastPiece(address);
  const changed = announced('CHANGED_VQTPL')
    .replace('[', '')
    .replace(']', '')
    .split(',')
    .map((entry) => entry.trim())
    .find((entry) => entry.startsWith(file));
  const version = changed ?? announced('DEFAULT_VQTPL');
  return version ? address + encodeURI(`?${afterQuestionMark(version)}`) : address;
}
