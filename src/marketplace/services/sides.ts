import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

/** Seller and consignee share their screens. The workspace decides which of them the user is. */
export type Side = 'Seller' | 'Consignee';

/** The states of a week in which the side can neither save nor submit it. */
const closedStates: Record<Side, string[]> = {
  Seller: ['DRAFT', 'SELLER_REVIEWED', 'WAITING_FOR_CONSIGNEE_REVIEW', 'CONSIGNEE_APPROVED'],
  Consignee: ['DRAFT', 'CONSIGNEE_REVIEWED', 'CONSIGNEE_APPROVED'],
};

/** Returns whether a side can save and submit a week with log rows. */
export const canEditCycle = (side: Side, status: unknown): boolean =>
  !closedStates[side].includes(String(status ?? '').toUpperCase());

export const currentSide = (): Side =>
  workspaceMetadata.getCurrentWorkspaceId()?.startsWith('CONSIGNEE_') ? 'Consignee' : 'Seller';
