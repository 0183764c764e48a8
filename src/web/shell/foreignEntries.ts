import { page } from '#core/server/page';
import { isForeign } from '#kit/document/foreignParts';

const searchFields = 'input[type="search" i]';

const textOf = (field: Element): string | null =>
  'value' in field ? String(field.value) : field.textContent;

/**
 * Lets the browser ask before the app takes along what its user has typed into the fields of another firm's page. After the
 * end of the session, any press in the app may leave that page, and the user expects to stay there. Whoever agrees to load
 * a new version thinks of the app alone. Several answers may report the end, but each press leads to one question at most.
 */
export function guardForeignEntries(): void {
  const typedInto = new Set<Element>();
  /** True once the app has left the page, also if the user has stayed, until their next press in the app. */
  let hasLeft = false;
  const notePress = ({ target }: Event) => {
    if (!isForeign(target as Element)) hasLeft = false;
  };
  const listeners = {
    input({ target, isTrusted }: Event) {
      const field = target as Element;
      if (isTrusted && isForeign(field) && !field.matches(searchFields)) typedInto.add(field);
    },
    submit({ target: form }: Event) {
      for (const field of typedInto) if ((form as Element).contains(field)) typedInto.delete(field);
    },
    click: notePress,
    keydown: notePress,
  };
  const ask = (event: BeforeUnloadEvent) => {
    // A page that the browser shows again is hidden until it has loaded anew, so nobody could go on with it.
    const isAppLeaving = hasLeft && page.isGoingOn && !document.documentElement.hidden;
    const holdsText = (field: Element) => field.isConnected && textOf(field);
    if (isAppLeaving && [...typedInto].some(holdsText)) event.preventDefault();
  };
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
  addEventListener('beforeunload', ask);
}
