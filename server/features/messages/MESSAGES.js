vq.ns('market');

/**
 * Shows a message. Its lines are elements, or texts of the server, with character references but without markup.
 */
market.tell = (title, ...lines) => {
  const message = document.createElement('div');
  message.style.cssText = 'display: grid; gap: 8px';
  for (const line of lines) {
    const paragraph = document.createElement('p');
    paragraph.style.margin = '0';
    paragraph.append(line instanceof Node ? line : vq.htmlDecode(line));
    message.append(paragraph);
  }
  const dialog = new vq.Dialog({
    dialogType: 'MESSAGE',
    title,
    message,
    okHandler: () => dialog.close(),
  });
  dialog.show();
};

/** Asks whether to do something, and does it after "Yes". The question is a text of the server. */
market.askFirst = (title, question, doIt) => {
  const dialog = new vq.Dialog({
    dialogType: 'USERDEFINED',
    dialogStyle: 'YES_NO',
    title,
    message: Object.assign(document.createElement('div'), { textContent: vq.htmlDecode(question) }),
    noHandler: () => dialog.close(),
    yesHandler() {
      dialog.close();
      doIt();
    },
  });
  dialog.show();
};
