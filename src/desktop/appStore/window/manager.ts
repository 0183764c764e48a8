import { showDialog } from '#core/dialogs/dialog';
import { showErrorWin } from '#core/dialogs/errorWindow';
import { publish } from '#core/registries/publish';
import { tellLostAnswer } from '#core/server/lostAnswer';
import { outcomeOfRecord } from '#core/server/outcome';
import { page } from '#core/server/page';
import { frameworkText } from '#core/texts/frameworkText';
import { VRB } from '#core/texts/resourceBundle';
import { encode } from '#core/values/encoding';
import { markupOf } from '#core/values/texts';
import { standWithInput } from '#forms/submission/standingForms';
import type { StoreAnswer } from '#kit/designer/appStore';
import '#kit/leaving/answers';
import { leave } from '#kit/leaving/leave';
import { openAfterReload } from '../../shell/savedWorkspace';
import '../../toolkit/layouts/flowLayouts';
import { Panel } from '../../toolkit/panel/panel';
import { isLoading } from '../../toolkit/requests/request';
import { focusFirst } from '../../toolkit/windows/window';
import { DataModel } from '../model/dataModel';
import type { StoreContent } from '../model/storeContent';
import { AjaxRepo, type SaveAnswer } from '../requests/ajaxRepo';
import { Varnel } from './varnel';

interface ManagerSettings {
  /** The id of the workspace to change or remove. Without it, the user makes a new one. */
  workspaceId?: string;
  remove?: boolean;
  /** Runs once the workspace is saved, before the user reads that. */
  onSaved?(): void;
}

/** Reloads the app, so that all menus get the changed list of workspaces. */
const refreshApplication = () => page.reload();

/** Shows the server's reason, in which it has written character references. */
const showRefusal = (reason?: string) => showErrorWin(markupOf(reason));

/** A form below the store would be lost, so its user may go on without the new menus. */
const refresh = () => leave(refreshApplication, undefined, true);

function showSuccess(messageKey: string, fallback: string): void {
  const message = {
    dialogType: 'USERDEFINED',
    dialogStyle: 'OK',
    title: frameworkText('LBL_CONFIRMATION', 'Confirmation'),
    message: VRB.getFWBundleValue(messageKey) || fallback,
    closeIconRequired: true,
    // The workspace has changed, so the app reloads however the user closes the message.
    closeHandler: refresh,
  };
  showDialog(message, refresh);
}

/** Returns what the user has designed, as a text. The widths of the columns also change with the window. */
function designIn(store: Varnel): string {
  const { WORKSPACE_DISPLAY_NM, CHILD_LAYOUTS } = store.getsaveInfo();
  return encode([
    WORKSPACE_DISPLAY_NM,
    CHILD_LAYOUTS.map(({ PROPORTION: _, ...layout }) => layout),
  ]);
}

/** Runs one window of the store: it fills the window, sends the user's changes, and shows the result. */
export class Manager {
  readonly dataModel = new DataModel();
  private readonly view = new Panel({ layout: 'fit' });
  private store?: Varnel;
  /** The design with which the window has opened. */
  private firstDesign?: string;
  /** The name under which the workspace was sent last. */
  private sentName = '';
  private saving = 0;
  private readonly onSaved?: () => void;

  constructor({ workspaceId, remove, onSaved }: ManagerSettings = {}) {
    this.onSaved = onSaved;
    if (workspaceId) this.dataModel.setWorkspaceId(workspaceId);
    if (remove) this.varnelCreatorForDelete();
    else AjaxRepo.getAppstoreMetadata(this, this.varnelCreator, this);
  }

  /** Returns the content of the window. */
  getAppsView(): Panel {
    return this.view;
  }

  /** Fills the window, unless the user has closed it meanwhile. */
  varnelCreator(content: StoreContent): void {
    const { view, dataModel } = this;
    if (view.isDestroyed) return;
    if (outcomeOfRecord(content) !== 'done') {
      showRefusal(content.ERR_MESS);
      return;
    }
    dataModel.setModelData(content, true);
    this.store = new Varnel({ dataModel });
    view.add(this.store);
    view.doLayout();
    this.firstDesign = designIn(this.store);
    standWithInput(this.store, () => this.hasChanges());
    focusFirst(view.element);
  }

  /** Says whether closing the window would lose a design. */
  private hasChanges(): boolean {
    return this.store !== undefined && designIn(this.store) !== this.firstDesign;
  }

  /** Asks the user whether to remove the workspace. */
  varnelCreatorForDelete(): void {
    const question = VRB.getFWBundleValue('LBL_DELETE_MSG1') || 'Delete this workspace?';
    const warning = VRB.getFWBundleValue('LBL_DELETE_MSG2') || 'It cannot be brought back.';
    this.view.add({ cls: 'vq-window-content', html: `${question}<br>${warning}` });
    this.view.doLayout();
  }

  /** Saves the workspace. Does nothing until the store has loaded, or while an earlier save is running. */
  save(): void {
    if (!this.store || isLoading(this.saving)) return;
    const workspace = this.store.getsaveInfo();
    this.sentName = workspace.WORKSPACE_DISPLAY_NM;
    this.saving = AjaxRepo.save(workspace, this.saveResponse, this, [this.store]);
  }

  remove(): void {
    AjaxRepo.remove(this, this.deleteResponse, this);
  }

  /** After a refusal the user can correct the workspace and save it again. */
  saveResponse(answer: SaveAnswer): void {
    const [fault] = answer.response?.VALIDATION_ERROR ?? [];
    const outcome = outcomeOfRecord(answer);
    if (outcome === 'unknown') tellLostAnswer();
    else if (outcome === 'refused' || fault) showRefusal(answer.ERR_MESS || fault);
    else {
      // Another press would make a second workspace.
      this.store = undefined;
      this.onSaved?.();
      openAfterReload(this.sentName);
      showSuccess('LBL_CREATE_UPDATE_MSG_FIN', 'The workspace was saved.');
    }
  }

  deleteResponse(answer: StoreAnswer): void {
    const outcome = outcomeOfRecord(answer);
    if (outcome === 'unknown') tellLostAnswer();
    else if (outcome === 'refused') showRefusal(answer.ERR_MESS);
    else showSuccess('LBL_DELETE_MSG_FIN', 'The workspace was deleted.');
  }
}

publish('varnel.appstore.Manager', Manager);
publish('varnel.application_refresh', refreshApplication);
