/**
 * Fills the widgets of the desk and gives the entries of its menu their actions. Most widgets take
 * their rows from the server, while the contacts are fixed. A change of the look is stored on the
 * server and followed by a reload, and the ticks in the menu are read back from the running page.
 * The print entries leave a model in a global object and open a window that reads it. Focus on the
 * search field loads the scripts of the other system workspaces.
 */
const { ask, counted, drawWidgets, facts, formatAmount, paragraphs } = market;

drawWidgets({
  DESK_FIGURES_APP: (id) => counted(id),
  DESK_CONTACTS_APP: () =>
    facts([
      { name: 'Depot Nagpur', value: '0712 555 0101' },
      { name: 'Help desk', value: '1800 555 0199' },
    ]),
  DESK_DELIVERIES_APP: (id) => counted(id),
  DESK_PAYMENTS_APP: (id) => counted(id),
  DESK_BIDS_APP: (id) => counted(id),
});

/**
 * Registers each function for a click on the menu entry whose id is its key, so a key has to equal
 * the id that the server gives the entry.
 */
const onClick = (handlers) => {
  for (const [menuId, handler] of Object.entries(handlers)) {
    VWMH.registerHandler(menuId, VWMC.EVENT_CLICK, handler);
  }
};

/**
 * The reload has to wait for the answer, or the page could start again with the old settings.
 */
const changeLook = (look) => async () => {
  await ask('CHANGE_LOOK', { LOOK: look });
  location.reload();
};

onClick(
  Object.fromEntries(
    [
      ...['TAB', 'CARD', 'EXCARD', 'APP', 'TABLETOP', 'MENU'].map((name) => `FRAME_${name}`),
      ...['LOOK_RTL', 'LOOK_LINEAR_TOOLS', 'LOOK_RESIZABLE'],
    ].map((look) => [look, changeLook(look)]),
  ),
);

/**
 * These are functions because a look has to be read when the menu draws its entry, not when this
 * script loads.
 */
const looksOn = {
  LOOK_RTL: () => document.dir === 'rtl',
  LOOK_LINEAR_TOOLS: () => vq.systempreferences.getToolsAsLinearFlag() === 'Y',
  LOOK_RESIZABLE: () => vq.preferences.getLayoutResize() === true,
};

/** Ticks the looks that are on, and the frame on show. */
function tickLooks({ menu }) {
  // The layout with the dock has a longer name than its entry: "TAB_DOCK" becomes "FRAME_TAB",
  // while "CARD" simply becomes "FRAME_CARD".
  const frame = `FRAME_${vq.preferences.getLayout().replace('_DOCK', '')}`;
  for (const item of menu.items) {
    const isOn = looksOn[item.itemId];
    // The frames stand in a submenu of their own, so the function calls itself for an entry that
    // has one.
    if (item.menu) tickLooks(item);
    else {
      // The attributes need the entry's element, so they are set once it is rendered. A look is on
      // or off by itself, but only one frame can be chosen, hence the two roles.
      item.on('afterrender', ({ element }) => {
        element.role = isOn ? 'menuitemcheckbox' : 'menuitemradio';
        element.ariaChecked = String(isOn ? isOn() : item.itemId === frame);
      });
    }
  }
}

VWMH.registerHandler('DESK_LOOK', VWMC.EVENT_DRILL_DOWN_MENU, tickLooks);

/** Opens the page that prints the data under the subject. */
function print(subject, model) {
  globalThis.QGPM ??= {};
  // Without a model the entry under the subject is left alone, as for the delivery note, whose
  // model is created just before.
  if (model) QGPM[subject] = model;
  const address = `PrintTemplate.html?elementIdForConfirmationMsg=${subject}`;
  vq.openNewWindow(address, 'print', 'width=1000,height=700,scrollbars=yes,resizable=yes');
}

/** Returns the rows of a group as a list shows them. */
const shownRows = ({ orders }) =>
  orders.map(([number, buyer, total]) => [number, buyer, formatAmount(total)]);

onClick({
  PRINT_DELIVERY_NOTE() {
    const goods = [{ Goods: 'Office chairs' }, { Quantity: 12 }, { 'Packed by': 'Select' }];
    const note = {
      formtitle: 'Delivery note',
      fieldsets: [{ sectiontitle: 'Parcel', fields: goods }],
    };
    vq.createPrintModel(note, 'DELIVERY_NOTE', 'form');
    print('DELIVERY_NOTE');
  },
  PRINT_ORDERS() {
    print('DESK_ORDERS', {
      getMode: () => 'grid',
      storeParamGrid: { WIDGET_ID: 'DESK_ORDERS', PAGE_CODE_TYPE: 'VDF_CODE' },
      gridTitle: 'Orders',
      columnHeadersGrid: ['Number', 'Buyer', 'Stage', 'Quantity', 'Total'],
      columnHeaderIDGrid: [
        'ORDER_NUMBER',
        'ORDER_BUYER',
        'ORDER_STAGE',
        'ORDER_QUANTITY',
        'ORDER_TOTAL',
      ],
      columnDataTypeGrid: ['string', 'string', 'string', 'int', 'float'],
      linkedCurrColums: { ORDER_TOTAL: 'ORDER_CURRENCY' },
    });
  },
  async PRINT_ORDERS_BY_STAGE() {
    const { STAGES } = await ask('ORDERS_BY_STAGE');
    const [first, ...others] = STAGES;
    // The name of the first group goes into a field of its own, and each later group carries its
    // name as the last element after its rows. With stages A and B the data is [[rows of A], [rows
    // of B, "B"]].
    print('ORDERS_BY_STAGE', {
      columnHeaders: ['Number', 'Buyer', 'Total'],
      collapseData: [shownRows(first), ...others.map((stage) => [...shownRows(stage), stage.name])],
      primarilyGroupedBy: first.name,
      amountColumnIndices: [2],
    });
  },
  DESK_HOLIDAYS: () => vq.common.holidaycalendar(),
  DESK_HELP: () => vq.jsutil.helpHandler('desk.html'),
});

const alerts = { PAGE_CODE_TYPE: 'ALERTSUMMARY_LIST_VIEW' };

onClick({
  async MESSAGES() {
    const { response } = await ask('REFRESH_WIDGET_ACTION', alerts);
    const texts = response.value.ALL_RECORDS.map(({ ALERT_TEXT }) => vq.htmlDecode(ALERT_TEXT));
    const messages = new vq.Dialog({
      dialogType: 'MESSAGE',
      title: 'Messages',
      message: paragraphs(...texts),
      closeIconRequired: true,
      bbar: [
        {
          text: 'Mark as read',
          // The handler may use the dialog that is still being built here, because it runs only
          // after a click. Closing first spares the user the wait for the server.
          async handler() {
            messages.close();
            await ask('MARK_ALERTS_READ');
          },
        },
      ],
    });
    messages.show();
  },
});

// The search also opens widgets of other workspaces, and these need their scripts.
document.addEventListener('focusin', ({ target }) => {
  if (!target.closest('.vq-search-bar')) return;
  // Repeated focus costs little, as the browser evaluates an imported module only once.
  const scripts = vq.workspace.metadata
    .getWorkspaces()
    .filter(({ SYSTEM_WORKSPACE_IND }) => SYSTEM_WORKSPACE_IND === 'Y')
    .map(({ WORKSPACE_ID }) => import(`./WSPACE_${WORKSPACE_ID}.js`));
  // One script that fails to load neither stops the others nor leaves an unhandled rejection.
  Promise.allSettled(scripts);
});
