/*
 * Keeps a row of buttons, one for each Y column, in the chart's element and records the series in
 * the configuration. A click goes to the engine, which stores the choice, marks the button and
 * draws again.
 */
import type { Owner } from '#core/components/lifetime';
import type { Column } from '#workspace/widgets/viewRecords';
import { $ } from '../../document/jquery';
import { listen } from '../../document/listen';
import { chosenColumnOf, seriesNameOf, yColumnsOf } from '../chartColumns';
import type { ChartConfig } from '../chartConfig';

const entryOf = (column: Column) =>
  $('<button type="button" class="seriesOptions">')
    .attr('id', column.FLD_COLUMN_ID)
    .text(seriesNameOf(column))
    .get();

/** Lets the user choose the series of a multi-series chart that is drawn as a standard one. */
export class SeriesStrip {
  /**
   * Both elements are made once and reused, so `show` can attach them again after `remove`.
   */
  private readonly strip = $('<div class="optionsContainer" role="group">');
  private readonly container = $('<div class="clscht_container">');

  constructor(
    owner: Owner,
    private readonly config: ChartConfig,
    onTap: (event: JQuery.TriggeredEvent) => void,
  ) {
    this.strip.attr('id', `${config.id}-optionsContainer`);
    this.container.attr('id', `${config.id}_container`);
    // The chart's element listens on behalf of the buttons, so those that `show` creates later
    // work too.
    listen(owner, config.mvConf.el, 'click', '.seriesOptions', onTap);
    owner.own(() => this.remove());
  }

  get entries(): JQuery {
    return this.strip.children();
  }

  /** Shows the current Y columns, the last one first. Entries that are already right stay. */
  show(): void {
    const { config, strip, container } = this;
    const columns = yColumnsOf(config).reverse();
    const shownIds = this.entries.toArray().map(({ id }) => id);
    // With the Y columns AMT and QTY the ids are compared as "QTY,AMT". Replacing equal buttons
    // would lose the focus of the one just pressed.
    if (shownIds.join() !== columns.map(({ FLD_COLUMN_ID }) => FLD_COLUMN_ID).join()) {
      strip.empty().append(columns.flatMap(entryOf));
    }
    // The strip has no parent at first, after `remove`, or once the table has emptied the element.
    if (strip.parent().length === 0) $(config.mvConf.el).append(strip, container);
    const series = columns.map((column) => {
      const { FLD_COLUMN_ID: id, FLD_DATA_TYPE: dataType } = column;
      return [id, { id, displayname: seriesNameOf(column), dataType }];
    });
    // The object is built anew from the columns, so the user's choice must be carried over.
    const { seriesToBeRendered } = config.seriesSwitch ?? {};
    config.seriesSwitch = { ...Object.fromEntries(series), seriesToBeRendered };
    config.newContainer = { id: container.prop('id') };
    this.mark(chosenColumnOf(config)?.FLD_COLUMN_ID);
  }

  /** Without a column no entry is marked. */
  mark(columnId?: string): void {
    for (const entry of this.entries) {
      const isChosen = entry.id === columnId;
      $(entry).toggleClass('optionSelected', isChosen).attr('aria-pressed', String(isChosen));
    }
  }

  remove(): void {
    this.strip.add(this.container).remove();
  }
}
