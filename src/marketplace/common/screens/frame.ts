import { MessageBus } from '#core/bus/messageBus';
import { appDetailsLoaded } from '#device/startUp/detailsRequest';
import { partWithId } from '#kit/document/elements/partWithId';
import { userDetails } from '../session/userDetails';

const FOOTER_DELAY = 200;

const plainWorkspaces = [
  'CONSIGNEE_CONSUMABLE_IDENTITY_WS',
  'CONSIGNEE_LOG_DIARY_WS',
  'PRODUCT_APPROVAL_WS',
  'SELLER_ADMIN_WS',
  'INCIDENT_PRODUCT_WS',
];

/** If the surrounding page has another origin, its window may not be readable. */
export function isInIframe(): boolean {
  try {
    return window.self !== window.top;
  } catch {
    return true;
  }
}

const isPlain = (workspaceId: string): boolean =>
  isInIframe() ||
  plainWorkspaces.includes(workspaceId) ||
  (workspaceId === 'INCIDENT_WS' && /^(admin|buyer)$/i.test(userDetails.getUserType()));

let workspaceId = '';

/** Some workspaces hide the app's head and foot. */
function toggleFrame(): void {
  const isShown = !isPlain(workspaceId);
  partWithId('HEADER_DIV').toggle(isShown);
  setTimeout(
    () => partWithId('FOOTER_DIV').find('.footermenu, .footer-main').toggle(isShown),
    FOOTER_DELAY,
  );
}

function followUser({ CURRENT_WORKSPACE_ID }: { CURRENT_WORKSPACE_ID: string }): void {
  workspaceId = CURRENT_WORKSPACE_ID;
  toggleFrame();
}

MessageBus.subscribe('onWorkspaceSwitch', '', undefined, followUser);
// The first workspace may open before the server has sent the type of the user.
void appDetailsLoaded().then(() => workspaceId && toggleFrame());
Object.assign(globalThis, { isInIframe });
