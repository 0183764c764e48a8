import './DESK_APPS.js';

const answers = {
  ANSWER: 'The buyers will see that you are interested.',
  COMPARE: 'The offer for office chairs is worth most.',
  DECLINE: 'The buyers will look for another seller.',
};

VWEH.registerHandler('TEMPLATE_EXAMPLE_APP', VWEC.BBAR_BUTTON_CLICK, (buttonId) => {
  const dialog = new vq.Dialog({
    dialogType: 'MESSAGE',
    title: 'New offers',
    message: answers[buttonId],
    okHandler: () => dialog.close(),
  });
  dialog.show();
});
