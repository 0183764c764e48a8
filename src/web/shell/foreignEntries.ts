import { page } from '#core/server/page';
import { isForeign } from '#kit/document/foreignParts';
import { followForeignFrames } from './foreignFrames';

const searchFields = 'input[type="search" i]';

const textOf = (field: Element): string | null =>
  'value' in field ? String(field.value) : field.textContent;

/** Returns the element of this page that a field is or, if it belongs to a frame, stands in. */
function partOf(field: Element): Element {
  const { ownerDocument: owner } = field;
  return (owner !== document && owner.defaultView?.frameElement) || field;
}

/**
 * Lets the browser ask before the app takes along what its user has typed into the fields of another firm's page. After the
 * end of the session, any press in the app may leave that page, and the user expects to stay there. Whoever agrees to load
 * a new version thinks of the app alone. Several answers may report the end, but each press leads to one question at most.
 */
export function guardForeignEntries(): void {
  /** The fields, and the parts of the page in which they stand. */
  const typedInto = new Map<Element, Element>();
  /** True once the app has left the page, also if the user has stayed, until their next press in the app. */
  let hasLeft = false;
  const notePress = ({ target }: Event) => {
    if (!isForeign(target as Element)) hasLeft = false;
  };
  const noteEntry = ({ target, isTrusted }: Event) => {
    const field = target as Element;
    const part = partOf(field);
    if (isTrusted && isForeign(part) && !field.matches(searchFields)) typedInto.set(field, part);
  };
  const listeners = {
    input: noteEntry,
    submit({ target: form }: Event) {
      for (const [field, part] of typedInto) {
        if ((form as Element).contains(part)) typedInto.delete(field);
      }
    },
    click: notePress,
    keydown: notePress,
  };
  const ask = (event: BeforeUnloadEvent) => {
    // A page that the browser shows again is hidden until it has loaded anew, so nobody could go on with it.
    const isAppLeaving = hasLeft && page.isGoingOn && !document.documentElement.hidden;
    if (isAppLeaving && page.hasForeignEntries()) event.preventDefault();
  };
  page.hasForeignEntries = () =>
    [...typedInto].some(([field, part]) => part.isConnected && Boolean(textOf(field)));
  const { openAfterSession, reload } = page;
  page.openAfterSession = (address) => {
    if (hasLeft) return;
    hasLeft = true;
    openAfterSession(address);
  };
  page.reload = () => {
    hasLeft = true;
    reload();
  };
  for (const [type, listener] of Object.entries(listeners)) {
    document.addEventListener(type, listener, true);
  }
  // Many editors of texts are frames.
  followForeignFrames((frame) => frame.contentDocument?.addEventListener('input', noteEntry, true));
  addEventListener('beforeunload', ask);
}
