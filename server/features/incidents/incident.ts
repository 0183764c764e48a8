/** The statuses with their readable names. */
export const INCIDENT_STATUSES = {
  Pending: 'Pending',
  'In-Progress': 'In-Progress',
  SCNSENT: 'SCN Sent',
  RESPONDED_TO_SCN: 'Responded to SCN',
  EscalatedToZav: 'Escalated',
  TOOK_ACTION: 'Action Taken',
  RECOMMEND_ACTION: 'Action Recommended',
  Rejected: 'Rejected',
  Closed: 'Closed',
} as const;

export type IncidentStatus = keyof typeof INCIDENT_STATUSES;

export interface Incident {
  INCIDENT_ID: string;
  /** An incident is about an offer of the catalogue or about an order. */
  INCIDENT_FOR: 'CATALOG' | 'CONTRACT';
  OFFERING_TYPE: string;
  INCIDENT_STATUS: IncidentStatus;
  REASON: string;
  TITLE: string;
  /** The contract number, or the empty text for an offer of the catalogue. */
  ORDER_NO: string;
  /** The incident is raised against this seller. */
  SELLER_ORG_ID: string;
  SELLER_NAME: string;
  /** This buyer has raised it. */
  BUYER_NAME: string;
  BUYER_DEPARTMENT: string;
  /** The user id of the officer who handles it. */
  DCEO_ID: string;
  /** The time is written in ISO 8601. */
  CREATED_AT: string;
  /** What was done to the seller, and for how many days. */
  ACTION_TAKEN?: 'WATCHLIST' | 'NOTIFIED' | 'DISABLE' | 'SUSPEND';
  PERIOD?: string;
}
