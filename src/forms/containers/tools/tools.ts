import { holdForAnswer } from '#core/leaving/sentParts';
import { publish } from '#core/registries/publish';
import { vq } from '#core/root';
import { frameworkText } from '#core/texts/frameworkText';
import { ownGlobal } from '#core/values/ownGlobal';
import { helpHandler } from '#workspace/utilities/helpPages';
import type { ContainerMetadata, ContainerTool, OpeningConfig } from '../../contract/container';
import type { FormManager } from '../../manager/formManager';
import { viewOf } from '../../submission/standingForms';
import { actionsOf } from '../buttons/actionButtons';
import { leaveContainer } from '../buttons/exitActions';
import { containerOf, type OpenContainer, stateOf, stateOfForm } from '../openContainers';
import { FCHR, getFmId, setFmId } from './helpRegistry';
import { mailForm } from './mailForm';

declare global {
  /** Whether a field has the focus. Only the desktop defines this. */
  var FormFieldFocused: boolean | undefined;
}

/** The container of a tool. */
interface Frame {
  metadata: ContainerMetadata;
  form: FormManager;
  config?: OpeningConfig;
  title?: string;
}

/**
 * If a container shows its form's title, it may get that only after its tools have been created.
 */
const titleOf = ({ form, title }: Frame) => title || stateOfForm(form)?.title;

function showHelp({ metadata: { CONTAINER_ID, ACTIONS } }: Frame): void {
  const [first] = actionsOf(ACTIONS);
  const file = FCHR.getHelpFile(CONTAINER_ID, getFmId(), first?.ACTION_ID);
  void helpHandler(file || `${CONTAINER_ID}_FORM_help.htm`);
}

function leave(state?: OpenContainer, config?: OpeningConfig): void {
  if (ownGlobal('FormFieldFocused')) globalThis.FormFieldFocused = false;
  if (state && !holdForAnswer(viewOf(state.form))) leaveContainer(state, config);
}

/** Creates the operation that adds one tool to a container's list. */
const toolAdder =
  (id: ContainerTool['id'], run: (frame: Frame) => void) =>
  (
    metadata: ContainerMetadata,
    list: ContainerTool[],
    form: FormManager,
    config?: OpeningConfig,
    title?: string,
  ): void => {
    const qtip = frameworkText(`TOOL_TIPS_${id.toUpperCase()}`);
    const handler = () => run({ metadata, form, config, title });
    list.push(id === 'close' ? { id, qtip, handler, scope: config } : { id, qtip, handler });
  };

const toolOrder = [
  ['HELP_IND', 'addHelpIcon'],
  ['EXPORT_IND', 'addExportIcon'],
  ['EXPORT_IND', 'addEmailIcon'],
  ['PRINT_IND', 'addPrintIcon'],
  ['CLOSED_IND', 'addCloseIcon'],
] as const;

const printWindowFeatures = [
  'toolbar=no,location=no,directories=no,status=no,menubar=no,scrollbars=no',
  'resizable=no,border=thin,top=60,left=100,width=750,height=650',
].join(',');

/** Builds the tools in the header of a container. */
export const tools = {
  getFmId,
  setFmId,
  addHelpIcon: toolAdder('help', showHelp),
  addExportIcon: toolAdder('export', (frame) => frame.form.exportForForms('PDF', titleOf(frame))),
  addEmailIcon: toolAdder('email', (frame) => mailForm(frame.form, titleOf(frame))),
  addPrintIcon: toolAdder('print', (frame) => frame.form.exportForForms('HTML', titleOf(frame))),
  addCloseIcon: toolAdder('close', ({ form, config }) => leave(stateOfForm(form), config)),

  getToolsMenu(
    metadata: ContainerMetadata,
    form: FormManager,
    config?: OpeningConfig,
    title?: string,
  ): ContainerTool[] {
    const list: ContainerTool[] = [];
    for (const [flag, add] of toolOrder) {
      if (metadata[flag] === 'Y') tools[add](metadata, list, form, config, title);
    }
    return list;
  },

  /** Callers pass the container's configuration as `this`. Unless that names a container, this leaves the active one. */
  closeHandler(this: OpeningConfig | undefined): void {
    leave(stateOf(containerOf(this)), this);
  },

  /** Screens for the older portal call this, but the print tool does not. */
  printHandler({ FORM_ID = '' }: ContainerMetadata): void {
    const query = `elementIdForConfirmationMsg=${encodeURIComponent(FORM_ID)}`;
    const page = `/quorvelweb/quorvel/jsps/PrintConfirm.jsp?${query}`;
    vq.openNewWindow?.(page, 'print', printWindowFeatures);
  },

  /** Screens for the older portal also call this, but expect no effect. */
  pdfExport(): void {},
};

publish('vq.formcontainer.tools', tools);
