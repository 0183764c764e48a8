const text = (key) => VRB.getBundleValue('fulfilment', key);

/** Tells of too many hours at once, and brings their field into view. */
function takeHours({ elem, scope, event, setModelData }) {
  setModelData.call(scope, event);
  if (Number(elem.value) <= 24) return;
  const [day] = elem.closest('tr').cells;
  const fault = text('DAY_HAS_24_HOURS').replace('{0}', day.textContent.trim());
  // The table shows this below the field, until the hours change.
  elem.setCustomValidity(fault);
  elem.scrollIntoView({ block: 'center' });
  market.tell(text('$hours'), fault);
}

for (const diary of ['LOG_DIARY', 'CONSIGNEE_LOG_DIARY']) {
  VWEH.registerHandler(`${diary}_$hours`, VWEC.WUX_CHANGE, takeHours);
}
