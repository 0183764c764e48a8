// The earlier details of an order work like today's.
for (const event of [VWEC.AFTER_DATA_LOAD, VWEC.AFTER_TEMPLATE_LOAD]) {
  VWEH.registerHandler('SERVICE_SUMMARY_APP', event, VWEH.getHandler('ORDER_SUM_FULL_APP', event));
}
