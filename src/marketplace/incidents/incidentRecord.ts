/** Describes an incident as its details and its actions read it. The templates read further fields. */
export interface IncidentRecord {
  INCIDENT_ID?: string;
  /** Is the incident's text. */
  MESSAGE?: string | null;
  STATUS?: string;
  /** Is a second form of the status. */
  STATUS_FIND_COLOR?: string;
  INCIDENT_STATUS?: string;
  /** Is "true" when the user may escalate now. */
  ESCALATE_IND?: string;
  ESCALATE_ALLOW_DATE?: string;
  ADMIN_SEVERITY?: string;
  /** Says what the incident is about: "CATALOG" and "PRODUCT" stand for an offer. */
  INCIDENT_FOR?: string;
  OFFERING_TYPE?: string;
  RAISED_AGAINST_ROLE?: string;
  CREATED_BY?: string;
  MAKER_ROLE?: string;
  PRE_REP_SELLER_QEV_ID?: string;
  ORDER_NO?: string;
  PRODUCT_CATEGORY_ID?: string;
  PRODUCT_CATEGORY_NAME?: string;
  /** Marks the record that stands for an empty list. */
  noData?: boolean;
}
