import { htmlDecode } from '#core/values/texts';
import { readTemplateConfig } from '#kit/views/templateConfig';
import { canCompile, compile, engine, withCompiler } from '#workspace/templates/engine';
import { type Content, setContent } from '../toolkit/base/setContent';
import type { Row } from '../toolkit/data/row';
import type { CellLook, ColumnSettings } from '../toolkit/grid/column';
import { enterColumn, TypedColumn } from './typedColumn';

/** Draws each cell with a template of the view's metadata, which reads the whole record. */
class TemplateColumn extends TypedColumn {
  declare tpl?: string;

  override construct(settings?: ColumnSettings): void {
    super.construct(settings);
    this.tpl = htmlDecode(readTemplateConfig(this.tpl));
  }

  protected override showCell(_value: unknown, _cell: CellLook, { data }: Row): Content {
    const { tpl = '' } = this;
    const draw = () => new engine.SafeString(compile(tpl)(data));
    if (canCompile()) return draw();
    // The compiler may still be on its way, and then fills the cell.
    const place = document.createElement('div');
    withCompiler(() => setContent(place, draw()));
    return place;
  }
}

enterColumn('varneltemplatecolumn', 'templatecolumn', TemplateColumn);
