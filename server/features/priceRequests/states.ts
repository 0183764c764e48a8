/** The actions in each state. "LIVE" is a published price that was opened to be deleted. */
export const stateActions = {
  INIT: ['SUBMIT', 'PREINIT', 'SAVE_DRAFT'],
  SAVE_DRAFT: ['SUBMIT', 'PREINIT', 'SAVE_DRAFT', 'DELETE'],
  PREINIT: ['SUBMIT'],
  RJ: ['SUBMIT', 'PREINIT', 'SAVE_DRAFT', 'DELETE'],
  RA: ['APPROVE', 'REJECT'],
  DA: ['APPROVE', 'REJECT'],
  AO: [],
  DE: [],
  LIVE: ['DELETE'],
};

export type Status = Exclude<keyof typeof stateActions, 'LIVE'>;

/** A request that the user has checked but not submitted is still a draft, which they can change or delete. */
export const openedAs = (status: Status): Status => (status === 'PREINIT' ? 'SAVE_DRAFT' : status);

export const allows = (status: Status, action: string): boolean =>
  (stateActions[openedAs(status)] as string[]).includes(action);

/** A request that the user has checked but not submitted is among the drafts, so that it is not lost. */
export const queueStatuses = {
  DRAFT: ['SAVE_DRAFT', 'PREINIT'],
  PENDING: ['RA', 'DA'],
  PROCESSED: ['AO', 'DE'],
  REJECTED: ['RJ'],
} satisfies Record<string, Status[]>;

export type Queue = keyof typeof queueStatuses;
