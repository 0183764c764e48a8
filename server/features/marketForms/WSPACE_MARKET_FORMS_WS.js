const guaranteedOrder = { contractNo: 'CN-2026-0049', qevSellerId: 'S-9' };

/** Prepares the form like the order's screen, where the seller has downloaded the guarantee before. */
class GuaranteeListener extends varnel.form.epbgVerificationForm {
  registerHandlers() {
    super.registerHandlers();
    // This button closes the window in which the form usually is.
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
