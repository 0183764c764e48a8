import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { withCleanNodes } from '#kit/document/markup/cleaner';
import { workspaceOnScreen } from '#workspace/utilities/workspaceOnScreen';
import { createClosablePopup, openClosablePopup } from '../../windows/closable/closablePopup';

/** This doesn't use `ajax`, which takes a whole page as a sign that the session is over. */
async function fetchBody(address: string): Promise<string | undefined> {
  try {
    const answer = await fetch(address, { headers: { Accept: 'text/html' } });
    if (!answer.ok) return undefined;
    const page = new DOMParser().parseFromString(await answer.text(), 'text/html');
    for (const picture of page.images) {
      const source = picture.getAttribute('src') ?? '';
      picture.setAttribute('src', new URL(source, new URL(address, document.baseURI)).href);
    }
    return page.body.innerHTML;
  } catch {
    return undefined;
  }
}

/** The number of the latest request, since only its page may show. */
let latest = 0;

/** Shows a help page above the workspace that asks for it, until the user closes it. */
export async function showHelp(address: string): Promise<void> {
  latest += 1;
  const thisRequest = latest;
  const workspaceId = workspaceOnScreen();
  const body = await fetchBody(address);
  if (thisRequest !== latest || workspaceOnScreen() !== workspaceId) return;
  withCleanNodes(body || frameworkText('NO_DATA_TO_DISP'), (nodes) => {
    const scroller = createClosablePopup({
      id: 'HELP_POPUP',
      className: 'popupCls',
      wrapperId: 'wrapper',
      scrollerId: 'scroller',
    });
    scroller.append(nodes);
    openClosablePopup(scroller);
  });
}

/** Only help pages open in a window here. */
vq.openNewWindow = (address, type) => {
  if (type === 'helpwin') void showHelp(address);
};
