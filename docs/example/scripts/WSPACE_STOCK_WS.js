// Opens the clicked article in a form window, once the form modules have loaded, and refreshes the
// list when the form closes.
VWEH.registerHandler('STOCK_APP', VWEC.ROW_CLICK, (_row, article) => {
  const modules = vq.downloadProvider.getMergedArray(['FORM_CONTAINER']);
  WUXDOWNLOADMGR.requestScripts(modules, () => {
    // The form gets a copy, so typing leaves the row's record unchanged.
    const form = WUXFORMCONTAINER.getFormObj('ARTICLE_FORM', { ...article });
    form.wrapper.on('destroy', () => vq.widgets.getWidget('STOCK_APP')?.refresh());
    WUXFORMCONTAINER.getWindowByFormObj(form, 'ARTICLE_WINDOW');
  });
});
