export const ledgerList = 'EBG_ORDERS_APP';
export const challanList = 'EBG_CHALLAN_APP';
