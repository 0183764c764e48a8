/** The fields of an incident that its details and actions read. The templates read further ones. */
export interface IncidentRecord {
  INCIDENT_ID?: string;
  /** The incident's text. */
  MESSAGE?: string | null;
  STATUS?: string;
  /** The status in another spelling. */
  STATUS_FIND_COLOR?: string;
  INCIDENT_STATUS?: string;
  /** "true" when the user may escalate now. */
  ESCALATE_IND?: string;
  ESCALATE_ALLOW_DATE?: string;
  ADMIN_SEVERITY?: string;
  /** The subject of the incident: "CATALOG" and "PRODUCT" mean an offer. */
  INCIDENT_FOR?: string;
  OFFERING_TYPE?: string;
  RAISED_AGAINST_ROLE?: string;
  CREATED_BY?: string;
  MAKER_ROLE?: string;
  PRE_REP_SELLER_QEV_ID?: string;
  ORDER_NO?: string;
  PRODUCT_CATEGORY_ID?: string;
  PRODUCT_CATEGORY_NAME?: string;
  /** Goes back with the reply to the incident's notice, so that the server notices a newer one. */
  SCN_VERSION?: string;
  /** Goes back with each form about the incident, so that the server notices what others have done meanwhile. */
  STATE_VERSION?: string;
  /** True for the record that stands for an empty list. */
  noData?: boolean;
}
