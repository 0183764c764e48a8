/** The names of the actions that are allowed in each state of a request. */
export type StateTable = Record<string, string[] | undefined>;

const tables = new Map<string, StateTable | undefined>();

export function regModelDef(modelId: string, table?: StateTable): void {
  tables.set(modelId, table);
}

export const getModelDef = (modelId: string) => tables.get(modelId);

export const actionIds = {
  submit: 'REQ_MODEL_INIT|SUBMIT',
  preconfirm: 'REQ_MODEL_INIT|PREINIT',
  saveDraft: 'REQ_MODEL_INIT|SAVE_DRAFT',
  delete: 'REQ_MODEL_INIT|DELETE',
  approve: 'REQ_MODEL_APPROVE|APPROVE',
  reject: 'REQ_MODEL_APPROVE|REJECT',
  back: 'REQ_MODEL_ACTION|BACK',
  cancel: 'REQ_MODEL_ACTION|CANCEL',
};

/** These modes have the same actions as another state. */
const sharedStates: Record<string, string | undefined> = {
  SAVE_DRAFT: 'INIT',
  BACK: 'INIT',
  DA: 'RA',
};

/**
 * Returns the ids of a mode's buttons. Pre-confirmation has none, because the Submit button leads
 * to it.
 */
export function mapStateActions(modelId: string, mode: string): string[] {
  const state = sharedStates[mode] ?? mode;
  const prefix = state === 'RA' ? 'REQ_MODEL_APPROVE|' : 'REQ_MODEL_INIT|';
  const names = getModelDef(modelId)?.[state] || [];
  return names.map((name) => prefix + name).filter((id) => id !== actionIds.preconfirm);
}
