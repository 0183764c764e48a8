// The marketplace's listeners come with the screens from which these forms usually open.
await new Promise((resolve) => {
  WUXDOWNLOADMGR.requestScripts(['WSPACE_UPDATE_USER_PROFILE_WS', 'WSPACE_ORDER_SUMMARY'], resolve);
});

const guaranteedOrder = { contractNo: 'CN-2026-0049', qevSellerId: 'S-9' };

/** Does what the order's screen does before it opens the form: the seller has fetched the guarantee. */
class GuaranteeListener extends varnel.form.epbgVerificationForm {
  registerHandlers() {
    super.registerHandlers();
    // It closes the window in which the form usually stands.
    this.fm.setVisibleFields(['CANCEL_EPBG_BTN'], false);
    zav.epbg = { ...guaranteedOrder };
    const CONTRACT_NO = guaranteedOrder.contractNo;
    vq.ajax({
      params: {
        INPUT_ACTION: 'INIT_DOWNLOAD_EPBG',
        PAGE_CODE_TYPE: 'ZAV_FULFILMENT',
        CONTRACT_NO,
      },
    });
  }
}

VFLR.registerListener('EPBG_DETAILS_FORM', GuaranteeListener);
