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

/** The party that an incident is raised against. */
export type Accused = 'SELLER' | 'BUYER';

export type Role = Accused | 'ADMIN';

/** The sides of an incident. Administrators are on neither. */
export type Side = 'RAISED_BY' | 'RAISED_AGAINST';

export type Addressee = Side | 'ADMIN';

/** The sanctions against a seller, each with its flag on the sellers' watch list. */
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
  /** The action that was taken. */
  action?: string;
  message: string;
  by: string;
  role: Role;
  /** In the form of ISO 8601. */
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
  /** An offer that is to be removed from the catalogue. */
  productNo?: string;
  by: string;
  at: string;
}

export interface Notice {
  subject: string;
  /** May contain markup. */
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
  /** The contract number, or an empty text for an offer or a bid. */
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
  /** The id of the user who has raised it. */
  CREATED_BY: string;
  MAKER_NAME: string;
  /** The organisation of the seller who has raised it. For an offer, that is another one than the accused. */
  MAKER_ORG_ID: string;
  MAKER_ORG_NAME: string;
  /** The user id of the officer who handles it. */
  DCEO_ID: string;
  /** In the form of ISO 8601. */
  CREATED_AT: string;
  /** The content of a report on an offer, as its form sends it. */
  INCIDENT_DETAILS: Record<string, unknown>;
  PRODUCT_DETAILS: Record<string, unknown>;
  /** The sanction against the accused, and its duration in days. With a sanction the accused is on a watch list. */
  ACTION_TAKEN?: SellerSanction | BuyerSanction | 'NONE';
  PERIOD?: string;
  /** The id of a reason, or "other". */
  ACTION_REASON?: string;
  ACTION_OTHER_REASON?: string;
  /** The names of further measures, separated by commas. */
  ADDITIONAL_CONTROLS?: string;
  notice?: Notice;
  /** The oldest entry comes first. */
  thread: Step[];
  documents: IncidentDocument[];
  recommendations: Recommendation[];
  /** The name of the user who took each decision, for the versions of the incident. */
  deciders: string[];
}

export const isSettled = ({ INCIDENT_STATUS }: Incident) =>
  INCIDENT_STATUS === 'Closed' || INCIDENT_STATUS === 'Rejected';
