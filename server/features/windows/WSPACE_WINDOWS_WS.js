/**
 * Fills the views of a workspace in the browser: one with a row of buttons, each opening another
 * kind of dialog, page, pop-up or widget, and three with a line of text. The handlers are
 * registered by view id, and each returns the content for its view. The texts share one sample
 * order.
 */
const order = 'Order 4711 for 20 office chairs';

/** Shows a dialog or a window. Each of its buttons closes it. */
function open(settings) {
  // `dialog` is assigned only below, which works because `close` first reads it when a button is
  // chosen.
  const close = () => dialog.close();
  const handlers = { okHandler: close, cancelHandler: close, yesHandler: close, noHandler: close };
  // The settings come last, so a caller can replace any of the closing handlers.
  const dialog = new vq.Dialog({ ...handlers, ...settings });
  dialog.show();
}

/**
 * Returns a function, so that the dialog opens at the click and not while the table of openers is
 * built.
 */
const message = (dialogType, title, text) => () =>
  open({ dialogType, title, message: `${order}: ${text}` });

/**
 * A page gets no closing handlers here, so its content brings its own button for going back.
 */
function openPage() {
  const content = document.createElement('div');
  const title = document.createElement('h2');
  const back = document.createElement('button');
  title.textContent = order;
  back.className = 'btn-default';
  back.textContent = 'Back to the workspace';
  content.append(title, back);
  const page = new vq.Page({ message: content });
  back.addEventListener('click', () => page.close());
  page.show();
}

/** The pop-up is added to the element that it belongs to, and its caller fills it. */
function openPopup(elem) {
  const POPUP_DETAILS = { POPUP_ID: 'ORDER_NOTE', HEADER: 'Y', CLOSABLE: 'Y' };
  const popup = new vq.lib.popup({ elem, popupConfigData: { POPUP_DETAILS } });
  const title = document.createElement('h2');
  title.textContent = order;
  popup.getItem(2).append(title, 'The buyer asks for blue ones.');
}

/**
 * The keys become the labels of the buttons. Each opener is called with the element of the view,
 * which only `openPopup` uses, to know where to attach itself.
 */
const openers = {
  Question: message('CONFIRMATION', 'Accept the order', 'do you want to accept it?'),
  Warning: message('WARNING', 'Decline the order', 'the buyer will look for another seller.'),
  Error: message('ERROR', 'Error', 'the order is closed.'),
  Message: message('MESSAGE', 'Message', 'the order is accepted.'),
  'Request to agree': message('FORM', 'Delivery', 'the goods come on Monday. Do you agree?'),
  'Question of your own': () =>
    open({ dialogType: 'USERDEFINED', dialogStyle: 'YES_NO', title: 'Order', message: 'Ship it?' }),
  Window: () => open({ dialogType: 'WINDOW', dialogId: 'ORDER', title: 'Order', message: order }),
  Page: openPage,
  'Pop-up': openPopup,
  'Widget in a window': () => vq.launch({ widgetId: 'PAYMENTS_DONE_APP' }),
};

VGH.registerHandler('OPENERS_VIEW', (elem) => {
  const list = document.createElement('div');
  list.style.cssText = 'display: flex; flex-wrap: wrap; gap: 12px';
  for (const [name, run] of Object.entries(openers)) {
    const button = document.createElement('button');
    button.type = 'button';
    button.className = 'btn-default';
    button.textContent = name;
    button.addEventListener('click', () => run(elem));
    list.append(button);
  }
  return list;
});

/**
 * The keys must equal the view ids that the server builds: `TIP_MESSAGES` there becomes
 * `TIP_MESSAGES_VIEW` here. A tip with another key would not reach its widget.
 */
const tips = {
  TIP_MESSAGES_VIEW: 'A message stays until you choose one of its buttons.',
  TIP_WINDOWS_VIEW: 'A window keeps what is below it as you have left it.',
  TIP_BACK_KEY_VIEW: 'The back key closes a window, and stays in the workspace.',
};

for (const [view, text] of Object.entries(tips)) VGH.registerHandler(view, () => text);
