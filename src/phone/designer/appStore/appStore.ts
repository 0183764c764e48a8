import { vq } from '#core/root';
import { ajax } from '#core/server/ajax';
import { page } from '#core/server/page';
import { htmlEncode } from '#core/values/texts';
import {
  type Catalogue,
  isRefused,
  refusalOf,
  type StoreAnswer,
  storeRequests,
  withoutDesigner,
} from '#kit/designer/appStore';
import { $ } from '#kit/document/jquery';
import { isDesigner } from '#kit/layouts/designer';
import { drawTemplate } from '#kit/views/drawTemplate';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { ModalWindow } from '../../windows/modalWindow';
import { removeSlots } from '../columns/columns';
import { showMessage, showProblem } from '../messages';
import { nameInput } from '../nameInput';
import { bindPicker, type ChosenApp } from './appPicker';

export type { ChosenApp } from './appPicker';

import './appStore.css';
import '../designer.css';

/** Whoever builds a workspace out of apps. */
interface Owner {
  /** Marks in the picker what is in the workspace already. */
  filterWidgets(): void;
  /** Takes what the user has chosen in its place. */
  renderWidgets(apps: ChosenApp[]): void;
}

declare global {
  interface VqLib {
    appstoreUtility: typeof AppStore;
  }
}

function clearDesigner(): void {
  removeSlots();
  nameInput().val('');
}

/** The server's store of apps and of the workspaces that users make of them. */
export class AppStore {
  md?: Catalogue;
  modalObj?: { hideModal(): void };
  private readonly owner: Owner;

  constructor({ scope }: { scope: Owner }) {
    this.owner = scope;
  }

  /** The app starts anew with the saved workspace, so that all menus have it. */
  appstoreSaveAjax<Scope>(
    workspace: object | undefined,
    scope: Scope,
    callback: (this: Scope, answer: StoreAnswer, scope: Scope) => void,
  ): void {
    const finish = (answer: StoreAnswer) => {
      callback.call(scope, answer, scope);
      clearDesigner();
      const { WORKSPACE_ID } = answer;
      if (!isDesigner(workspaceMetadata.getCurrentWorkspaceId())) {
        vq.HashManager?.setHash({ WORKSPACE_ID });
      }
      page.reload();
    };
    const success = (answer: StoreAnswer) => {
      const refusal = refusalOf(answer);
      if (refusal) {
        showProblem(htmlEncode(refusal.message), refusal.titleKey, refusal.dialogType);
      } else if (answer.REPLY_TYPE === 'SUCCESS') {
        showMessage('LBL_CONFIRMATION', 'LBL_CREATE_UPDATE_MSG_FIN', () => finish(answer));
      }
    };
    ajax({ params: storeRequests.save(workspace), success });
  }

  appstoreDeleteAjax<Scope>(
    workspaceId: string,
    scope: Scope,
    callback: (this: Scope, workspaceId: string, scope: Scope) => void,
  ): void {
    const finish = () => {
      callback.call(scope, workspaceId, scope);
      clearDesigner();
    };
    const success = (answer: StoreAnswer) => {
      if (isRefused(answer)) showProblem(htmlEncode(answer.ERR_MESS));
      else showMessage('LBL_CONFIRMATION', 'LBL_DELETE_MSG_FIN', finish);
    };
    ajax({ params: storeRequests.delete(workspaceId), success });
  }

  initiateapps(): void {
    ajax({
      params: storeRequests.catalogue(),
      success: (answer) => this.createDYVModal(answer as Catalogue),
    });
  }

  createDYVModal(catalogue: Catalogue): void {
    this.md = withoutDesigner(catalogue);
    drawTemplate('dyvmodal.vqtpl', this, (markup) => this.renderModal(markup));
  }

  renderModal(markup: string): void {
    const settings = { modalClass: 'vq-modal__max', fullScreenInd: true };
    const callback = () => this.afterModalRender();
    this.modalObj = new ModalWindow({ ...settings, modalContent: $(markup.trim()), callback });
  }

  afterModalRender(): void {
    this.owner.filterWidgets();
    bindPicker($('.dyv-picker'), this.md as Catalogue, {
      close: () => this.modalObj?.hideModal(),
      take: (apps) => this.owner.renderWidgets(apps),
    });
  }
}

vq.lib.appstoreUtility = AppStore;
