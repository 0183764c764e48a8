/*
 * Draws a grouped list level by level: the outermost groups come first, and the content of a group
 * is added when it is first opened. A path names a group with one character per level, so its
 * length is also the depth. The server's tree stays in groupedRecords, and drawn holds the paths
 * whose rows exist, so opening such a group again only changes classes. Content that the tree
 * lacks is requested first.
 */
import type { StoreRecord } from '#core/store/storeRecord';
import { htmlEncode, markupOf } from '#core/values/texts';
import { $ } from '#kit/document/jquery';
import { cleanMarkup } from '#kit/document/markup/cleanMarkup';
import { expanderClass } from '#kit/lists/pagingColumns';
import {
  groupAt,
  groupFilters,
  groupHeader,
  groupSummary,
  groupValue,
  pathOf,
  type ServerGroup,
} from '#kit/lists/serverGroups';
import { engine } from '#workspace/templates/engine';
import { letKeysReachNew } from '../shared/rowKeys';
import type { ListRenderDataReady } from './renderState';
import { bodyContext, columnsOnShow } from './templateContexts';
import '../shared/listGroups.css';

const closedIcon = 'flaticon-expand';
const openIcon = 'flaticon-collapse';

/** Returns what stands in the line above a group. The value is markup. */
const groupLabel = (heading: string, value: string) =>
  new engine.SafeString(
    `<span class="vq-app__tools ${closedIcon} flaticon-listGroup" aria-hidden="true"></span>` +
      `<span data-header-data class="group_headerData"> ${htmlEncode(heading)} : ${value}</span>`,
  );

/**
 * A template's rows arrive one by one. The user may have closed their group again in the meantime.
 */
function addRowsBelow(groupRow: HTMLElement, path: string): (row: HTMLElement) => void {
  // Moves on with each row, so the rows keep the order in which they arrive instead of piling up
  // in reverse below the group.
  let last = groupRow;
  return (row) => {
    row.dataset.groupId = path;
    row.classList.toggle('hidden', groupRow.matches('.group_collapsed, .hidden'));
    last.after(row);
    last = row;
  };
}

/**
 * Draws the rows of the groups that the server has made. Each level opens the next one, and the
 * last level opens records.
 */
export class GroupRows {
  groupedRecords: ServerGroup[] = [];
  /** The paths of the groups whose content has been drawn. */
  private drawn = new Set<string>();

  constructor(private readonly state: ListRenderDataReady) {}

  draw(groups: ServerGroup[]): void {
    const { renderer } = this.state;
    this.groupedRecords = groups;
    // The next answer may use the same paths for other groups, so what was drawn before must not
    // count.
    this.drawn.clear();
    if (groups.length === 0) {
      renderer.renderListBody([], 0);
      return;
    }
    renderer.clearRows();
    renderer.handlerRegistryObj.markAllRowsBox();
    renderer.showEmptyContent();
    this.drawGroups(groups, '');
  }

  /** Opens a closed group and closes an open one. */
  toggle(row: HTMLElement): void {
    const path = row.dataset.rowIndex ?? '';
    const isOpen = row.matches('.group_expanded');
    if (isOpen || this.drawn.has(path)) this.markOpen(row, !isOpen);
    else this.drawContent(row, path);
  }

  closeAll(): void {
    for (const row of $(this.state.listBodyCont).children('.group_expanded')) {
      this.markOpen(row, false);
    }
  }

  private drawContent(row: HTMLElement, path: string): void {
    const group = groupAt(this.groupedRecords, path);
    if (!group) return;
    // An empty array passes this check and is drawn as a group without records. Only a missing
    // CHILD leads to a request, and as the path is not in drawn yet, another tap can repeat a
    // request that failed.
    if (!group.CHILD) {
      this.state.listview.ajaxCall.loadGroup(groupFilters(this.groupedRecords, path), (records) => {
        // The callback may run with local records and again with those of the server, so what an
        // earlier run has added goes first. In the first run CHILD is still missing and nothing is
        // removed.
        this.removeRecords(path, group.CHILD || []);
        group.CHILD = records;
        this.drawContent(row, path);
      });
      return;
    }
    this.drawn.add(path);
    this.markOpen(row, true);
    // With two grouped levels, the path '0' has length 1 and opens inner groups, while '00' has
    // length 2 and opens records. An empty level goes to drawRecords as well, which draws the note
    // that there are none.
    const hasGroups = path.length < this.state.fieldPosInGroup.length && group.CHILD.length > 0;
    if (hasGroups) this.drawGroups(group.CHILD, path, row);
    else this.drawRecords(group.CHILD, path, row);
  }

  private drawGroups(groups: ServerGroup[], outerPath: string, outerRow?: HTMLElement): void {
    const { fieldPosInGroup: levels, headerCols, rowSelection, renderer } = this.state;
    const level = outerPath.length;
    const columns = columnsOnShow(this.state);
    const rows = groups.map((group, position) => {
      const { columnId, value } = groupHeader(group);
      const column = headerCols.find(({ COL_ID }) => COL_ID === columnId);
      const isMarkup = this.state.listview.writtenMarkup.has(group.GRP_HEADER);
      const title = isMarkup ? cleanMarkup(value) : markupOf(groupValue(value, column?.DATA_TYPE));
      return {
        label: groupLabel(column?.HEADER_VAL ?? columnId, title),
        colLen: levels.length - level + Number(rowSelection) + Number(this.state.hasActionColumn),
        rowExpand: expanderClass(headerCols),
        colspace: level + 1,
        index: level,
        COLID: columnId,
        row_index: pathOf(outerPath, position),
        isLeaf: level === levels.length - 1,
        HEADER_COLS: columns.map((one) => ({ ...one, SUMMARY_LBL: groupSummary(group, one) })),
      };
    });
    renderer.draw('listGroupRows.vqtpl', rows, (markup) => {
      this.addRows(markup, outerRow);
      if (!outerRow) renderer.announceList();
    });
  }

  private drawRecords(records: StoreRecord[], path: string, groupRow: HTMLElement): void {
    const { listview, listBodyCont, listData, renderer, rowTempUrl, templateClass } = this.state;
    listData.addRecords(records);
    const context = bodyContext(this.state, records);
    if (rowTempUrl && records.length > 0) {
      const addRow = addRowsBelow(groupRow, path);
      templateClass.renderListBody({ listBodyData: context, dataStore: listData, addRow });
      return;
    }
    renderer.draw('listBody.vqtpl', context, (markup) => {
      for (const row of this.addRows(markup, groupRow)) row.dataset.groupId = path;
      renderer.handlerRegistryObj.markAllRowsBox();
      renderer.announceRows(records);
      letKeysReachNew(listBodyCont, listview.viewConf);
    });
  }

  /** Removes local records when those of the server replace them. */
  private removeRecords(path: string, records: StoreRecord[]): void {
    this.state.listData.removeRecords(records);
    $(this.state.listBodyCont)
      .children()
      .filter((_, { dataset }) => dataset.groupId === path)
      .remove();
  }

  private addRows(markup: string, outerRow?: HTMLElement): HTMLElement[] {
    // Parsed inside a tbody, since the HTML parser drops row tags within elements such as a div.
    const rows = $('<tbody></tbody>').prop('innerHTML', markup).children().toArray();
    if (outerRow) outerRow.after(...rows);
    else this.state.listBodyCont.append(...rows);
    return rows;
  }

  private markOpen(row: HTMLElement, isOpen: boolean): void {
    row.classList.toggle('group_expanded', isOpen);
    row.classList.toggle('group_collapsed', !isOpen);
    const icon = row.querySelector('.flaticon-listGroup');
    icon?.classList.toggle(openIcon, isOpen);
    icon?.classList.toggle(closedIcon, !isOpen);
    this.hideClosedGroups();
  }

  /** An inner group keeps its state while the group around it is closed. */
  private hideClosedGroups(): void {
    let closedPath = '';
    let isHidden = false;
    // Relies on each group standing above its content. With '0' closed, the group '00' has the
    // outer path '0' and is hidden, and so are records with the groupId '00'. The line of '1' has
    // the outer path '', which does not start with '0', so it shows again.
    for (const row of this.state.listBodyCont.children) {
      const { rowIndex: path, groupId } = (row as HTMLElement).dataset;
      const outerPath = groupId ?? path?.slice(0, -1);
      // The details of a record are hidden together with its row.
      if (outerPath !== undefined) isHidden = closedPath !== '' && outerPath.startsWith(closedPath);
      row.classList.toggle('hidden', isHidden);
      if (path && !isHidden) closedPath = row.matches('.group_collapsed') ? path : '';
    }
  }
}
