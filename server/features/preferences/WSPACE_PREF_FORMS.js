/** Fills the form with the formats on the server. The app may still use earlier ones. */
class PreferencesListener {
  constructor({ fm }) {
    this.fm = fm;
  }

  registerHandlers() {
    this.fm.registerHandler(VFEC.PRE_MODEL_LOAD, () => ({
      INPUT_ACTION: 'LOAD_FORMATS',
      PAGE_CODE_TYPE: 'USER_PREF_CODE',
    }));
    this.fm.registerHandler(VFEC.POST_MODEL_LOAD, (_, answer) => answer?.VALUES);
  }
}

VFLR.registerListener('UPDATE_PREF_FORM', PreferencesListener);
