const text = (key) => VRB.getBundleValue('fulfilment', key);

/** Tells of too many hours while their field is in view. The server can only name the day. */
function takeHours({ elem, scope, event, setModelData }) {
  setModelData.call(scope, event);
  if (Number(elem.value) > 24) market.tell(text('$hours'), text('DAY_HAS_24_HOURS'));
}

for (const diary of ['LOG_DIARY', 'CONSIGNEE_LOG_DIARY']) {
  VWEH.registerHandler(`${diary}_$hours`, VWEC.WUX_CHANGE, takeHours);
}
