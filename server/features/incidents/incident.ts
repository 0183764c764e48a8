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

export type Severity = 'MILD' | 'SERIOUS' | 'SEVERE';

/** An incident is raised against one of these. */
export type Accused = 'SELLER' | 'BUYER';

export type Role = Accused | 'ADMIN';

/** The sides of an incident. Administrators stand on neither. */
export type Side = 'RAISED_BY' | 'RAISED_AGAINST';

export type Addressee = Side | 'ADMIN';

/** Lists what can be done to a seller, each with its flag on the sellers' watch list. */
export const SELLER_SANCTIONS = {
  WATCHLIST: 'watchlist_status',
  NOTIFIED: 'defaulter_status',
  SUSPEND: 'blacklist_status',
  DISABLE: 'disabled_status',
  ADVISORY: 'advisory_status',
} as const;

export type SellerSanction = keyof typeof SELLER_SANCTIONS;
export type BuyerSanction = 'Delayed_buyer' | 'Delayed_CRAC';

export type StepType =
  | 'RAISED'
  | 'RESPONSE'
  | 'ESCALATION'
  | 'SHOW_CAUSE'
  | 'RESPONDED_TO_SCN'
  | 'TAKE_ACTION'
  | 'CLOSED'
  | 'REJECTED';

/** One entry of an incident's thread. */
export interface Step {
  type: StepType;
  /** Says which action was taken. */
  action?: string;
  message: string;
  by: string;
  role: Role;
  /** The time is written in ISO 8601. */
  at: string;
  to: Addressee[];
}

export interface IncidentDocument {
  reference: string;
  file: File;
  by: string;
  at: string;
}

export interface Recommendation {
  type: string;
  /** An offer that is to be taken out of the catalogue. */
  productNo?: string;
  by: string;
  at: string;
}

export interface Notice {
  subject: string;
  /** The text may hold markup. */
  message: string;
  at: string;
}

export interface Incident {
  INCIDENT_ID: string;
  /** An incident is about an offer of the catalogue, an order or a bid. */
  INCIDENT_FOR: 'CATALOG' | 'CONTRACT' | 'BID';
  OFFERING_TYPE: string;
  VERSION: '2.0' | '3.0';
  INCIDENT_STATUS: IncidentStatus;
  ADMIN_SEVERITY: Severity;
  REASON: string;
  TITLE: string;
  INCIDENT_DESC: string;
  /** The contract number, or the empty text for an offer or a bid. */
  ORDER_NO: string;
  SHIPMENT_NO: string;
  BID_NO: string;
  PRODUCT_ID: string;
  PRODUCT_CATEGORY_ID: string;
  PRODUCT_CATEGORY_NAME: string;
  RAISED_AGAINST_ROLE: Accused;
  SELLER_ORG_ID: string;
  SELLER_NAME: string;
  BUYER_NAME: string;
  BUYER_DEPARTMENT: string;
  MAKER_ROLE: Role;
  /** The user id of who raised it. */
  CREATED_BY: string;
  MAKER_NAME: string;
  /** The organisation of a seller who raised it. On an offer, that is another than the accused. */
  MAKER_ORG_ID: string;
  MAKER_ORG_NAME: string;
  /** The user id of the officer who handles it. */
  DCEO_ID: string;
  /** The time is written in ISO 8601. */
  CREATED_AT: string;
  /** What a report on an offer says, as its form has written it. */
  INCIDENT_DETAILS: Record<string, unknown>;
  PRODUCT_DETAILS: Record<string, unknown>;
  /** What was done to the accused, and for how many days. It stands on a watch list, then. */
  ACTION_TAKEN?: SellerSanction | BuyerSanction | 'NONE';
  PERIOD?: string;
  /** The id of a reason, or "other". */
  ACTION_REASON?: string;
  ACTION_OTHER_REASON?: string;
  /** The names of further measures, separated by commas. */
  ADDITIONAL_CONTROLS?: string;
  notice?: Notice;
  /** The oldest entry stands first. */
  thread: Step[];
  documents: IncidentDocument[];
  recommendations: Recommendation[];
}

export const isSettled = ({ INCIDENT_STATUS }: Incident) =>
  INCIDENT_STATUS === 'Closed' || INCIDENT_STATUS === 'Rejected';
