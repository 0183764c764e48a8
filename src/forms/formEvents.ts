declare global {
  var VFEC: typeof formEvents;
}

/** The events of forms. Business code also registers handlers under the values themselves. */
const formEvents = {
  PRE_INITIALIZE: 'wuxpreinitialize',
  FORM_BEFORE_INITIALIZE: 'formbeforeinitialize',
  PRE_MODEL_LOAD: 'wuxpremodelload',
  POST_MODEL_LOAD: 'wuxpostmodelload',
  POST_FORM_RENDERER: 'wuxpostformrender',
  PRE_VALIDATE: 'wuxprevalidate',
  POST_VALIDATE: 'wuxpostvalidate',
  /** The form may have been booked, but no answer says so. The screen loads what would show it. */
  ANSWER_LOST: 'wuxanswerlost',

  // Raised by the model.
  CHANGE: 'wuxchange',
  APP_CHANGE: 'wuxappchange',
  MODEL_DATA_CHANGE: 'wuxmodeldatachange',

  CLICK: 'wuxclick',
  VALIDATE: 'wuxvalidate',
  AFTER_SELECT: 'wuxafterselect',
  CLEAR_LOOKUP: 'wuxclearlookup',
  DATE_CLEAR: 'wuxdateclear',

  BEFORE_FILE_ADD: 'wuxbeforefileadd',
  FILE_ADD: 'wuxfileadd',
  BEFORE_FILE_REMOVE: 'wuxbeforefileremove',
  FILE_REMOVE: 'wuxfileremove',
  BEFORE_UPLOAD: 'wuxbeforeupload',
  BEFORE_QUEUE_CLEAR: 'wuxbeforequeueclear',
  QUEUE_CLEAR: 'wuxqueueclear',

  EXPANDED: 'wuxexpanded',
  COLLAPSED: 'wuxcollapsed',
  EXTERNAL_PLUGIN: 'wuxexternalplugin',

  BEFORE_LOAD: 'wuxbeforeload',
  EXTRA_PARAMS_HDLR: 'wuxextraparamshdlr',
  WIDGET_ROW_CLICK: 'wuxwidgetrowclick',
  WIDGET_CELL_CLICK: 'wuxwidgetcellclick',
  WIDGET_CELL_DATA_CHANGE: 'wuxwidgetcelldatachange',

  BEFORE_TAB_CHANGE: 'wuxbeforetabchange',
  BEFORE_STEP_CHANGE: 'wuxbeforestepchange',
  AFTER_STEP_CHANGE: 'wuxafterstepchange',
  WIZARD_SUBMIT: 'wuxwizardsubmit',
} as const;

export { formEvents as VFEC };

globalThis.VFEC = formEvents;
