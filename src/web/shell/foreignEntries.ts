import type { Owner } from '#core/components/lifetime';
import { page } from '#core/server/page';
import { isForeign } from '#kit/document/foreignParts';

const searchFields = 'input[type="search" i]';

const textOf = (field: Element): string | null =>
  'value' in field ? String(field.value) : field.textContent;

/**
 * Lets the browser ask before the app takes along what its user has typed into the fields of another firm's page. After the
 * end of the session, any press in the app may leave that page, and the user expects to stay there.
 */
export function guardForeignEntries(owner: Pick<Owner, 'own'>): void {
  const typedInto = new Set<Element>();
  const note = ({ target, isTrusted }: Event) => {
    const field = target as Element;
    if (isTrusted && isForeign(field) && !field.matches(searchFields)) typedInto.add(field);
  };
  const forgetSent = ({ target: form }: Event) => {
    for (const field of typedInto) if ((form as Element).contains(field)) typedInto.delete(field);
  };
  const ask = (event: BeforeUnloadEvent) => {
    if ([...typedInto].some((field) => field.isConnected && textOf(field))) event.preventDefault();
  };
  const { openAfterSession } = page;
  page.openAfterSession = (address) => {
    addEventListener('beforeunload', ask, { once: true });
    openAfterSession(address);
  };
  document.addEventListener('input', note, true);
  document.addEventListener('submit', forgetSent, true);
  owner.own(() => {
    page.openAfterSession = openAfterSession;
    document.removeEventListener('input', note, true);
    document.removeEventListener('submit', forgetSent, true);
    removeEventListener('beforeunload', ask);
  });
}
