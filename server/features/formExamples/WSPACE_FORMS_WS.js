const PAGE_CODE_TYPE = 'FORM_EXAMPLES';
const hidden = { visibleInd: 'N' };
const shown = { visibleInd: 'Y' };
const unfolded = { collapsibelInd: 'N' };
const binding = vq.systempreferences.getFramework();
const isAtDesk = binding === 'ext';
/** On a phone, a field set that can be folded is open at first. */
const foldsAtFirst = binding !== 'jqtbs';

/** Registers a function that gets each new manager of the form, to register its handlers. */
function listenTo(formId, registerHandlers) {
  class FormListener {
    constructor({ fm }) {
      this.registerHandlers = () => registerHandlers(fm);
    }
  }
  VFLR.registerListener(formId, FormListener);
}

function withContainers(open) {
  WUXDOWNLOADMGR.requestScripts(vq.downloadProvider.getMergedArray(['FORM_CONTAINER']), open);
}

function showAnswer({ OD_STATUS, OD_STATUS_DESC }) {
  const isGood = OD_STATUS === 'SUCCESS';
  const dialog = new vq.Dialog({
    dialogType: isGood ? 'MESSAGE' : 'ERROR',
    title: VRB.getFWBundleValue(isGood ? 'LBL_MESSAGE' : 'LBL_ERROR'),
    message: OD_STATUS_DESC,
    okHandler: () => dialog.close(),
  });
  dialog.show();
}

/** The button is at the end of a long form, from where the user cannot see the marked fields. */
function showFirstFault(fm) {
  // On the desktop the check also scrolls to the field, and opens the tab around it.
  if (isAtDesk) fm.isFormValid();
  else fm.getFormView().querySelector('[aria-invalid="true"]')?.scrollIntoView({ block: 'center' });
}

/**
 * Returns a handler that checks the form, uploads its files and sends it, once at a time. `trim` leaves out what no
 * longer counts, since a hidden field keeps its value. `versionSeen` returns the version that the user has changed, if the
 * server compares it.
 */
function sender(fm, INPUT_ACTION, rules = {}) {
  const { isValid = () => fm.isFormValid(), trim = (values) => values } = rules;
  const { versionSeen, onKept } = rules;
  let isBusy = false;
  const release = () => {
    isBusy = false;
  };
  const takeAnswer = (answer) => {
    for (const mark of Object.entries(answer.RESP_MARK_INVALID ?? {})) fm.markInvalid(...mark);
    if (answer.OD_STATUS === 'SUCCESS') {
      onKept?.(answer);
      // The user may leave now without a question.
      fm.model.setDataChanged(false);
    } else showFirstFault(fm);
    showAnswer(answer);
  };
  const send = () => {
    const JSON_DATA = JSON.stringify(trim(fm.getModelData()));
    const params = { INPUT_ACTION, PAGE_CODE_TYPE, JSON_DATA, VERSION: versionSeen?.() };
    vq.ajax({ params, isChange: true, success: takeAnswer, complete: release });
  };
  return () => {
    if (isBusy) return;
    if (!isValid()) return showFirstFault(fm);
    isBusy = true;
    fm.uploadFile('state', send, release);
  };
}

/**
 * Empties a form that has been kept. Otherwise the next record would also get what stands in the tabs that the user
 * doesn't open again.
 */
function startNext(fm, tabPanelId, firstTab) {
  // An empty tab that must be filled in can't be left.
  fm.setActiveTab(tabPanelId, firstTab);
  fm.reset();
}

/** Lets the button "Preview" show a copy of the form's data in view mode, with the files that the user has added. */
function offerPreview(fm) {
  const open = fm.whileAlive(() => {
    const modelData = structuredClone(fm.getModelData());
    const config = { formId: fm.formId, mode: 'view', modelData, loadsModel: false };
    WUXFORMCONTAINER.getWindowByFormObj(new vq.form.FormManager(config), 'PREVIEW_CONT');
  });
  const show = () => withContainers(open);
  const upload = () => fm.uploadFile('state', show, undefined, { mayLackFiles: true });
  fm.registerHandler(VFEC.CLICK, 'PREVIEW', upload);
}

/** A tap on a stored file in view mode raises a click with the file's reference. */
function offerDownload(fm, itemId) {
  fm.registerHandler(VFEC.CLICK, itemId, (_fm, _event, _itemId, attachmentRefNumber) =>
    fm.downLoadFile({ attachmentRefNumber }),
  );
}

/** Returns the date some days from today as the model holds dates. */
function dayFromNow(days) {
  const date = new Date();
  date.setDate(date.getDate() + days);
  return date.toLocaleDateString('en-GB');
}

function loadCities(fm) {
  const STATE = fm.model.getValue('STATE');
  if (!STATE) return;
  const takeCities = (cities) => {
    // Meanwhile the user may have chosen another state.
    if (fm.model.getValue('STATE') === STATE) fm.addDataItemCallback(cities);
  };
  // The preview is a second form with the same id, whose answer must not count as a newer one for this form.
  VFR.addDataItemAjax(fm.formId, { STATE }, undefined, takeCities, fm);
}

/** On the desktop a lookup doesn't store the value itself. */
function takeParcelNumber(fm, lookupId, itemId = lookupId) {
  fm.registerHandler(VFEC.AFTER_SELECT, lookupId, (_fm, _event, _itemId, parcel) => {
    if (isAtDesk) fm.model.setValue(itemId, (parcel.data ?? parcel).NO);
  });
}

/** The desktop shows no table and no switch. */
const productAtDesk = isAtDesk && {
  RETURN_PARCEL_NO: shown,
  DISCOUNTS_TITLE: hidden,
  FREE_DELIVERY: hidden,
};

const notInPreview = ['MANDATORY_NOTE', 'CONDITIONAL_NOTE', 'MARKET_SET', 'LISTED', 'FORM_BUTTONS'];

listenTo('PRODUCT_FORM', (fm) => {
  fm.registerHandler(VFEC.PRE_INITIALIZE, () => {
    if (fm.mode === 'view') {
      return {
        ...productAtDesk,
        ...(foldsAtFirst && { FEES_SET: unfolded, DELIVERY_SET: unfolded }),
        ...Object.fromEntries(notInPreview.map((id) => [id, hidden])),
      };
    }
    const SELLER_NAME = vq.preferences.getLoggedInUserName();
    const FEES_NOTE = 'Listing is <b>free</b>. The marketplace keeps 0.5 % of each paid order.';
    fm.model.applyModelData({ CURRENCY: 'INR', CHANNEL: 'APP', SELLER_NAME, FEES_NOTE }, true);
    return {
      ...productAtDesk,
      AVAILABLE_FROM: { minValue: dayFromNow(0), maxValue: dayFromNow(365) },
    };
  });
  fm.registerHandler(VFEC.POST_FORM_RENDERER, loadCities);
  fm.registerHandler(VFEC.CHANGE, 'STATE', loadCities);
  fm.registerHandler(VFEC.CLICK, 'FEES_LINK', () => fm.setAreaExpanded(['FEES_SET'], true));
  const onKept = () => {
    // The next product would also get what stands in the tabs and areas that the user doesn't open again.
    fm.reset();
    fm.reloadData('LISTED');
  };
  const trim = (values) => (values.CONDITION === 'USED' ? values : { ...values, FLAWS: '' });
  fm.registerHandler(VFEC.CLICK, 'LIST_PRODUCT', sender(fm, 'LIST_PRODUCT', { trim, onKept }));
  takeParcelNumber(fm, 'SAMPLE_PARCEL');
  takeParcelNumber(fm, 'RETURN_PARCEL', 'RETURN_PARCEL_NO');
  offerPreview(fm);
  offerDownload(fm, 'PHOTOS');
});

listenTo('SUPPLIER_FORM', (fm) => {
  takeParcelNumber(fm, 'FIND_FIRST_PARCEL', 'FIRST_PARCEL');
  const onKept = () => startNext(fm, 'SUPPLIER_TABS', 'SUPPLIER_COMPANY');
  fm.registerHandler(VFEC.CLICK, 'REGISTER_SUPPLIER', sender(fm, 'REGISTER_SUPPLIER', { onKept }));
  fm.registerHandler(VFEC.CLICK, 'OPEN_NOTES', () => {
    const menu = fm.getFormView().lookupComponent({ xtype: 'menu', once: true });
    const id = fm.findField('OPEN_NOTES').element;
    vq.preferences.getNotesDtl(varnel.form.notesForm, null, { menu, id });
  });
  fm.registerHandler(VFEC.CLICK, 'OPEN_TRANSFER', () =>
    WUXDOWNLOADMGR.requestScripts(['MV_ext_CLASSIC_GRID', 'BANK_TRANSFER'], () =>
      vq.openBankTransfer(),
    ),
  );
});

listenTo('WAREHOUSE_FORM', (fm) => {
  // Without this option a wizard marks an invalid step, but goes on.
  vq.env.options.form.validateWizardStepChange = true;
  // A wizard leads through all steps again, so it stays filled.
  const onKept = () => isAtDesk && startNext(fm, 'WAREHOUSE_STEPS', 'WAREHOUSE_PLACE');
  const send = sender(fm, 'ADD_WAREHOUSE', { onKept });
  fm.registerHandler(VFEC.WIZARD_SUBMIT, 'WAREHOUSE_STEPS', send);
  // The desktop has no wizard and no switch.
  const atDesk = { ADD_WAREHOUSE: shown, COLD_STORE: hidden };
  fm.registerHandler(VFEC.PRE_INITIALIZE, () => (isAtDesk ? atDesk : undefined));
  fm.registerHandler(VFEC.CLICK, 'ADD_WAREHOUSE', send);
});

listenTo('TERMS_FORM', (fm) => {
  let version;
  const takeVersion = (answer) => {
    version = answer?.VERSION;
  };
  const followBox = () => {
    const givesWarranty = fm.model.getValue('GIVES_WARRANTY') === 'Y';
    fm.setEnabledTabs('TERMS_TABS', ['TERMS_WARRANTY'], givesWarranty);
  };
  fm.registerHandler(VFEC.PRE_MODEL_LOAD, () => ({ INPUT_ACTION: 'LOAD_TERMS', PAGE_CODE_TYPE }));
  fm.registerHandler(VFEC.POST_MODEL_LOAD, (_fm, answer) => {
    takeVersion(answer);
    return answer?.VALUES;
  });
  fm.registerHandler(VFEC.POST_FORM_RENDERER, followBox);
  fm.registerHandler(VFEC.CHANGE, 'GIVES_WARRANTY', followBox);
  fm.model.on(VFEC.MODEL_DATA_CHANGE, followBox);
  // The check of a whole form skips the tabs that are not open.
  const isValid = () =>
    fm.validateFormPanelTabs(['TERMS_DELIVERY', 'TERMS_PAYMENT', 'TERMS_WARRANTY'], 'TERMS_TABS');
  const rules = { isValid, versionSeen: () => version, onKept: takeVersion };
  fm.registerHandler(VFEC.CLICK, 'SAVE_TERMS', sender(fm, 'SAVE_TERMS', rules));
});

const deliveries = 'QUOTE_DELIVERY';

const deliveriesIn = (values) =>
  Math.max(0, ...Object.values(values?.[deliveries] ?? {}).map(({ length }) => length));

listenTo('QUOTE_FORM', (fm) => {
  fm.registerHandler(VFEC.PRE_INITIALIZE, () => {
    // The desktop shows no table.
    const atDesk = isAtDesk && { LINES_SET: hidden };
    if (fm.mode !== 'view') return { ...atDesk };
    const rows = { initialMultiplicity: deliveriesIn(fm.getModelData()) };
    return {
      ...atDesk,
      [deliveries]: rows,
      ADD_DELIVERY: hidden,
      REMOVE_DELIVERY: hidden,
      FORM_BUTTONS: hidden,
    };
  });
  fm.registerHandler(VFEC.PRE_MODEL_LOAD, () => ({ INPUT_ACTION: 'LOAD_QUOTE', PAGE_CODE_TYPE }));
  fm.registerHandler(VFEC.POST_MODEL_LOAD, (_fm, answer) => {
    // A table adapts to its data, but a repeated sub-form keeps its number of rows.
    const missing = deliveriesIn(answer?.VALUES) - fm.getNumberOfSubForms(deliveries);
    for (let count = 0; count < missing; count++) fm.addNext(deliveries);
    fm.model.setDataChanged(false);
    return answer?.VALUES;
  });
  fm.registerHandler(VFEC.CLICK, 'ADD_DELIVERY', () => fm.addNext(deliveries));
  // The arguments of an event in a row end with the row's index and the id of its sub-form.
  fm.registerHandler(VFEC.CLICK, 'REMOVE_DELIVERY', (...given) => fm.removeAt(...given.slice(-2)));
  // The signed papers are those of one buyer.
  const onKept = () => fm.resetUploadPanel();
  fm.registerHandler(VFEC.CLICK, 'SEND_QUOTE', sender(fm, 'SEND_QUOTE', { onKept }));
  offerPreview(fm);
  offerDownload(fm, 'PAPERS');
});

const refreshBookings = () => vq.widgets.getWidget('BOOKINGS_APP')?.refresh();

/** Opens the form of a booking. `whenClosed` runs at its end, whether it was sent or not. */
const openBooking = (config, containerId, whenClosed, placement) =>
  withContainers(() => {
    const booking = new vq.form.FormManager(config);
    // A container closes when its form has been accepted, without an event.
    booking.own(whenClosed);
    booking.registerHandler(VFEC.ANSWER_LOST, refreshBookings);
    WUXFORMCONTAINER.getWindowByFormObj(booking, containerId, { ...placement });
  });

listenTo('SENDING_FORM', (fm) => {
  const opener = (formId, containerId, placement) => () =>
    openBooking({ formId }, containerId, fm.whileAlive(refreshBookings), placement);
  const buttons = {
    OPEN_PICKUP: opener('PICKUP_FORM', 'PICKUP_CONT'),
    OPEN_PAYOUT: opener('PAYOUT_FORM', 'PAYOUT_CONT'),
    OPEN_PRICE_REQUEST: () => vq.modeler.launch('PRICE_CHANGE', 'INIT'),
    OPEN_PICKUP_HERE: opener('PICKUP_FORM', 'PICKUP_CONT', { appWidget: 'SENDING_FORM_APP' }),
    OPEN_PREFERENCES: () => vq.showPreferences(),
  };
  for (const [itemId, open] of Object.entries(buttons))
    fm.registerHandler(VFEC.CLICK, itemId, open);
});

/** The manager of the form in the bookings' top bar. After its end the model is empty. */
let bookingsBar;

listenTo('BOOKINGS_BAR_FORM', (fm) => {
  bookingsBar = fm;
  fm.model.setValue('SHOWN_KIND', 'ALL', true);
  fm.registerHandler(VFEC.CHANGE, 'SHOWN_KIND', refreshBookings);
});

VWEH.registerHandler('BOOKINGS_APP', VWEC.EXTRA_PARAMS_HDLR, () => ({
  SHOWN_KIND: bookingsBar?.model.getValue('SHOWN_KIND') ?? 'ALL',
}));

/** Only a pickup can be a draft. With its reference and its version, the form replaces it. */
function openDraft({ FORM_DATA, BOOKING_NO, VERSION }) {
  const modelData = { ...structuredClone(FORM_DATA), BOOKING_NO, VERSION };
  const config = { formId: 'PICKUP_FORM', modelData, readsTexts: false };
  openBooking(config, 'PICKUP_CONT', refreshBookings);
}

VMHR.registerHandler('SHOW_BOOKING', ({ record }) => {
  if (record.data.STATE === 'Draft') openDraft(record.data);
  else {
    // The form changes its data, so it gets a copy of the record.
    withContainers(() =>
      WUXFORMCONTAINER.getWindowByFormId('BOOKING_FORM', 'BOOKING_CONT', { ...record.data }),
    );
  }
});

/**
 * An icon combo box shows the picture of each option with a CSS rule. In some bindings the rule's selector contains
 * the form.
 */
const categoryOutlines = {
  FU: 'M7 21V3h10v18M7 8h10M5 14h14',
  LI: 'M8 3h8l3 9H5zM12 12v9M8 21h8',
  ST: 'M4 20l1-5L16 4l4 4L9 19z',
};
const categoryStyles = document.head.appendChild(document.createElement('style')).sheet;
for (const [key, outline] of Object.entries(categoryOutlines)) {
  const pen = "fill='none' stroke='steelblue' stroke-width='2' stroke-linejoin='round'";
  const picture = `<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 24 24'><path ${pen} d='${outline}'/></svg>`;
  categoryStyles.insertRule(
    `:is(.comboIcon--CATEGORY-${key}, .comboIcon-PRODUCT_FORM-CATEGORY-${key}) { background-image: url("data:image/svg+xml,${picture}") }`,
  );
}
