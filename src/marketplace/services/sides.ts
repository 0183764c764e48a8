import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';

/** Seller and consignee share their screens. The workspace says who is at work. */
export type Side = 'Seller' | 'Consignee';

/** In these states of a week the side can neither save nor submit. */
const closedStates: Record<Side, string[]> = {
  Seller: ['DRAFT', 'SELLER_REVIEWED', 'WAITING_FOR_CONSIGNEE_REVIEW', 'CONSIGNEE_APPROVED'],
  Consignee: ['DRAFT', 'CONSIGNEE_REVIEWED', 'CONSIGNEE_APPROVED'],
};

/** Says whether a side has its two buttons for a week with log rows. */
export const canEditCycle = (side: Side, status: unknown): boolean =>
  !closedStates[side].includes(String(status ?? '').toUpperCase());

export const currentSide = (): Side =>
  workspaceMetadata.getCurrentWorkspaceId()?.startsWith('CONSIGNEE_') ? 'Consignee' : 'Seller';
