import { CommManager } from '#core/bus/commManager';
import { vq } from '#core/root';
import { isArray, isEmpty } from '#core/values/kinds';
import { $ } from '#kit/document/jquery';
import type { LaunchData } from '#workspace/contract/containers';
import { HashManager, hashOf, withoutEarlierPairs } from './router';

export interface Crumb {
  /** A crumb without a label is hidden. */
  LABEL?: string;
  /** The workspace to which the crumb leads. */
  WORKSPACE_ID?: string;
}

declare global {
  interface VqRoot {
    BreadCrumbManager?: typeof BreadCrumbManager;
  }
}

const crumbsOf = new Map<string, Crumb[]>();

function drawCrumb({ LABEL, WORKSPACE_ID }: Crumb): HTMLElement {
  const item = document.createElement('li');
  const link = document.createElement('a');
  link.className = 'history-items';
  link.textContent = String(LABEL);
  if (WORKSPACE_ID) link.href = hashOf({ WORKSPACE_ID });
  else link.setAttribute('aria-current', 'page');
  item.append(link);
  return item;
}

/** Shows the crumbs of the workspace that the address names. */
export function showCrumbs(address?: LaunchData): void {
  if (!address || withoutEarlierPairs(address).RELOAD_FLAG === 'N') return;
  const crumbs = crumbsOf.get(address.WORKSPACE_ID ?? '') ?? [];
  const shown = crumbs.filter(({ LABEL }) => !isEmpty(LABEL) && LABEL !== 'undefined');
  $('.CRUMBS').empty().append(shown.map(drawCrumb));
}

/** Business code sets the crumbs that lead to a workspace here. */
export const BreadCrumbManager = {
  registerCrumbs(workspaceId: string, crumbs: Crumb[]): void {
    if (!isArray(crumbs) || crumbs.length === 0) return;
    crumbsOf.set(workspaceId, crumbs);
    // When the script of a workspace arrives, the address names that workspace already.
    const address = HashManager.getHashData();
    if (address.WORKSPACE_ID === workspaceId) showCrumbs(address);
  },

  updateCrumbs(): void {},
};

vq.BreadCrumbManager = BreadCrumbManager;
CommManager.registerHandler('hashupdated', '', BreadCrumbManager, showCrumbs);
