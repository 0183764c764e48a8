import { takeStep } from '#core/leaving/leaving';
import { LOGGER } from '#core/log/logger';
import { page } from '#core/server/page';

/** A route of the app: keys and values behind "#". */
const form = /^(?:VQHome\.html)?(?<route>#[^#=&]+=[^#&]*(?:&[^#=&]+=[^#&]*)*)$/;

function take(key: string): string | null {
  const value = localStorage.getItem(key);
  localStorage.removeItem(key);
  return value;
}

/** Returns a link from outside the app and its parameters for the screens, once. */
const takeLink = () => ({
  link: take('IWS'),
  told: {
    qevPostId: take('post_id'),
    buyerIncId: take('incId'),
    buyerFilterType: take('filterType'),
  },
  contractNo: take('contract_number'),
});

/** Deletes a link that nobody has followed yet. */
export const dropDeepLink = (): void => void takeLink();

/**
 * Follows a link from outside the app, and stores its parameters for the screens. It may come late, when the user has
 * already filled in a form. If they stay there, the link is dropped.
 */
export function followDeepLink(zav: VqZav): void {
  const { link, told, contractNo } = takeLink();
  if (!link) return;
  const route = form.exec(link)?.groups?.route;
  if (!route) {
    LOGGER.error('A link into the app was dropped, because it is no route of the app.');
    return;
  }
  const open = () => {
    Object.assign(zav, told, contractNo === null ? {} : { contractNo });
    page.open(route);
  };
  takeStep(open, undefined, true);
}
