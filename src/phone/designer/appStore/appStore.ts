import { vq } from '#core/root';
import { ajax } from '#core/server/ajax';
import { tellLostAnswer } from '#core/server/lostAnswer';
import { outcomeOfRecord } from '#core/server/outcome';
import { page } from '#core/server/page';
import type { RequestConfig } from '#core/server/requestConfig';
import { htmlDecode, markupOf } from '#core/values/texts';
import { lockPart } from '#forms/submission/lockPart';
import {
  type Catalogue,
  type StoreAnswer,
  type StoreApp,
  storeRefusal,
  storeRequests,
  withoutDesigner,
} from '#kit/designer/appStore';
import { $ } from '#kit/document/jquery';
import { isDesigner } from '#kit/layouts/designer';
import { leave } from '#kit/leaving/leave';
import { drawTemplate } from '#kit/views/drawTemplate';
import { workspaceMetadata } from '#metadata/holders/workspaceMetadata';
import { noteScreen } from '#workspace/utilities/noteScreen';
import { ModalWindow } from '../../windows/modalWindow';
import { removeSlots } from '../columns/columns';
import { showMessage, showProblem } from '../messages';
import { nameInput } from '../nameInput';
import { markEdited } from '../workspaces/workspaceCards';
import { bindPicker, type ChosenApp } from './appPicker';

export type { ChosenApp } from './appPicker';

import './appStore.css';
import '../designer.css';

/** The object that builds a workspace out of apps. */
interface Owner {
  /** Marks the apps in the picker that are already in the workspace. */
  filterWidgets(): void;
  /** Adds the chosen apps to the workspace. */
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
  // The next save must not replace what was edited here.
  markEdited();
}

/** Users search for an app by the name that they read. */
function decodeNames(one: Partial<StoreApp>): void {
  for (const name of ['WGT_DISPLAY_NM', 'PRODUCT_CATEGORY_DISPLAY_NM'] as const) {
    if (one[name]) one[name] = htmlDecode(one[name]);
  }
}

/** The server's store of apps and of the workspaces that users make of them. */
export class AppStore {
  md?: Catalogue;
  modalObj?: { hideModal(): void };
  private readonly owner: Owner;
  private isAsking = false;

  constructor({ scope }: { scope: Owner }) {
    this.owner = scope;
  }

  /**
   * While a request is running, a second tap would save a workspace twice, or open a second picker.
   */
  private ask<Answer>(
    request: Pick<RequestConfig, 'params' | 'mustHave' | 'isChange'>,
    success: (answer: Answer) => void,
    edited = $(),
  ): void {
    if (this.isAsking) return;
    this.isAsking = true;
    const releases = edited.get().map(lockPart);
    const complete = () => {
      this.isAsking = false;
      for (const release of releases) release();
    };
    ajax({ ...request, success, complete });
  }

  /**
   * The app restarts with the saved workspace, so that all menus list it. What the user changed during the save would be
   * gone then, so the parts of the page in which they edit workspaces are locked until the answer.
   */
  appstoreSaveAjax<Scope>(
    workspace: object | undefined,
    scope: Scope,
    callback: (this: Scope, answer: StoreAnswer, scope: Scope) => void,
    edited?: JQuery,
  ): void {
    const isStillHere = noteScreen();
    const finish = (answer: StoreAnswer) => {
      callback.call(scope, answer, scope);
      if (isStillHere()) clearDesigner();
      const { WORKSPACE_ID } = answer;
      const restart = () => {
        if (!isDesigner(workspaceMetadata.getCurrentWorkspaceId())) {
          vq.HashManager?.setHash({ WORKSPACE_ID });
        }
        page.reload();
      };
      // A form in the workspace would be lost, so its user may go on without the new menus.
      leave(restart, document.documentElement, true);
    };
    const success = (answer: StoreAnswer) => {
      const refusal = storeRefusal(answer);
      if (refusal) {
        // If it was changed on another device, the user sees that by opening it again.
        if (answer.WORKSPACE) workspaceMetadata.setWorkspace(answer.WORKSPACE);
        showProblem(markupOf(refusal.message), refusal.titleKey, refusal.dialogType);
      } else if (answer.REPLY_TYPE === 'SUCCESS') {
        showMessage('LBL_CONFIRMATION', 'LBL_CREATE_UPDATE_MSG_FIN', () => finish(answer));
      } else tellLostAnswer();
    };
    this.ask({ params: storeRequests.save(workspace), isChange: true }, success, edited);
  }

  /** Also empties the designer, so that is locked in the same way. */
  appstoreDeleteAjax<Scope>(
    workspaceId: string,
    scope: Scope,
    callback: (this: Scope, workspaceId: string, scope: Scope) => void,
    edited?: JQuery,
  ): void {
    const isStillHere = noteScreen();
    const finish = () => {
      callback.call(scope, workspaceId, scope);
      if (isStillHere()) clearDesigner();
    };
    const success = (answer: StoreAnswer) => {
      const outcome = outcomeOfRecord(answer);
      if (outcome === 'unknown') tellLostAnswer();
      else if (outcome === 'refused') showProblem(markupOf(answer.ERR_MESS));
      else showMessage('LBL_CONFIRMATION', 'LBL_DELETE_MSG_FIN', finish);
    };
    this.ask({ params: storeRequests.delete(workspaceId), isChange: true }, success, edited);
  }

  initiateapps(): void {
    const request = { params: storeRequests.catalogue(), mustHave: 'content' } as const;
    const isStillHere = noteScreen();
    this.ask(request, (answer: Catalogue) => {
      if (isStillHere()) this.createDYVModal(answer);
    });
  }

  createDYVModal(catalogue: Catalogue): void {
    this.md = withoutDesigner(catalogue);
    const { WIDGET_META_DATA: apps, PRODUCT_CATEGORY_WIDGETS_MAP: categories } = this.md;
    for (const one of [...Object.values(apps), ...(categories || [])]) decodeNames(one);
    drawTemplate('dyvmodal.vqtpl', this, (markup) => this.renderModal(markup));
  }

  /**
   * Returns whether the user could take an app out of the workspace, because the picker has shown it. Without a picker,
   * code chooses among all.
   */
  offers(widgetId: string): boolean {
    if (!this.md) return true;
    return Object.values(this.md.WIDGET_META_DATA).some(({ WIDGET_ID }) => WIDGET_ID === widgetId);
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
