export const ledgerList = 'EBG_ORDERS_APP';
export const challanList = 'EBG_CHALLAN_APP';

/** The server's answer has the rows of the challans under this name. */
export const challanRows = 'challan_details';
