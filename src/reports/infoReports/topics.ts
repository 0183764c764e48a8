/** The widgets of the reports workspace tell each other through these topics to switch or reload. */
export const topics = {
  /** Carries the data of a report's node. The others carry nothing. */
  openForm: 'loadReportFormApp',
  closeForm: 'loadReportEmptyApp',
  reloadTree: 'refreshAvailableReports',
  reloadList: 'refreshGeneratedReports',
} as const;

export const busNamespace = 'vq.inforeporting';
