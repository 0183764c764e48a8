/** The widgets of the reports workspace use these topics to make one another switch or reload. */
export const topics = {
  /** Published with the data of a report's node. The others have no data. */
  openForm: 'loadReportFormApp',
  closeForm: 'loadReportEmptyApp',
  reloadTree: 'refreshAvailableReports',
  reloadList: 'refreshGeneratedReports',
} as const;

export const busNamespace = 'vq.inforeporting';
