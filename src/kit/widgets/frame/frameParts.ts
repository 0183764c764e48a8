const part = (name: string) => `[data-item-id="${name}"]`;

/** These selectors find the parts of a widget's frame, whose templates write the same names. */
export const frameParts = {
  frame: part('portlet'),
  header: part('portlet-header'),
  /** The element around the title. It opens the window in which the user moves widgets. */
  titleHandle: part('vq-portlet__title'),
  title: part('portlet-title'),
  tools: part('vq-portlet__tools'),
  toolBar: part('portlet_toolBar'),
  /** The button that opens the tool bar as a menu where there is no room for it. */
  moreTool: part('portlet_moreTool'),
  editTool: part('portlet_editTool'),
  collapseTool: part('portlet_collapseTool'),
  closeTool: part('portlet_closeTool'),
  body: part('portlet-body'),
  dateFilter: part('portlet-global-date'),
  topBar: part('portlet-tbar'),
  content: part('portlet-main-content'),
  details: part('portlet-detail'),
  footer: part('portlet-footer'),
};
