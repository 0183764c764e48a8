import { frameworkText } from '#core/texts/frameworkText';

/** The states of a request between the maker and the checker, if the server has no names for them. */
const names: Record<string, string | undefined> = {
  INIT: 'Initialized',
  PREINIT: 'Pre-Confirmed',
  SAVE_DRAFT: 'Saved as Draft',
  RA: 'Ready for Auth',
  IO: 'Intermediate Auth Completed',
  AO: 'Authorization Completed',
  RJ: 'Rejected',
  DA: 'Ready for Delete Auth',
  DE: 'Deleted',
};

/** Returns the name of a state, or undefined for an unknown one. */
export function statusLabel(status: string): string | undefined {
  const name = Object.hasOwn(names, status) ? names[status] : undefined;
  return name && frameworkText(`LBL_REQUEST_${status}`, name);
}
