/** The states of a request between the maker and the checker. */
export const statusLabels: Record<string, string | undefined> = {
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
