/** The server's metadata gives the profile's screens and items these ids. */
export const ids = {
  summaryWorkspace: 'UPDATE_PROFILE_VQTPL_WS',
  summaryWidget: 'UPDATE_PROFILE_VQTPL_APP',
  wizardWorkspace: 'UPDATE_USER_PROFILE_WS',
  wizardWidget: 'UPDATE_USER_PROFILE_APP',

  wizardForm: 'SELLER_UPDATE_WIZARD',
  steps: 'SELLER_UPDATE_TAB',
  constitutionStep: 'CONSTITUTION_FRM',

  verifyAadhaar: 'VERIFY_AADHAAR_BTN',
  verifyStartUp: 'VERIFY_DIPP_BTN',
  verifyTaxReturn: 'VERIFY_ITR_BTN',
  verifyCompany: 'VERIFY_CIN_BTN',
  verifyMemorandum: 'VERIFY_UAM_BTN',

  hasUdyogAadhaar: 'UDYOG_AADHAAR_IND',
  isStartUp: 'STARTUP_IND',
  changeStartUp: 'DIPP_CHANGE',
  startUpEntry: 'DIPP_DYNAMIC_PNL',

  addressRows: 'MUL_ADDRSS_FORM',
  addressLine: 'FULL_ADDRESS_FLD',
  editAddress: 'EDIT_ADDRESS_BTN',
  deleteAddress: 'DELETE_ADDRESS_BTN',
  addressForm: 'ADDRESS_INFO_MUL_FRM',
  addressContainer: 'ADDRESS_FRM_CONTAINER',
} as const;

/** The `data-form-id` of each section of the summary, in the order of the wizard's steps. */
export const sections = [
  'constitution_form',
  'org_details_form',
  'address_details_form',
  'bank_details_form',
];
