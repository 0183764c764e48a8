/*
 * Turns a plain annotation record into the item that a chart's annotation group takes. The base
 * class copies the texts and colours and looks up the start point; the line and rectangle classes
 * add an end point and the alpha. Positions come as names and go through fixed tables. Importing
 * the module registers each class under its ANNOTATION_TYPE, which is how a lookup gets from a
 * type to its class.
 */
import type { Registration } from '#core/registries/componentMap';
import { VLCR } from '#core/registries/componentRegistry';
import { publish } from '#core/registries/publish';
import type { AnnotationItem } from '../dataSource';

export interface AnnotationRecord {
  type?: string;
  id?: string;
  text?: string;
  hposition?: string;
  vposition?: string;
  fontsize?: string | number;
  textcolor?: string;
  textbgcolor?: string;
  /** These two name the end point of a line or a rectangle. */
  h1position?: string;
  v1position?: string;
  alpha?: string | number;
}

declare global {
  interface VqComponents {
    annotation: Registration<
      { ANNOTATION_TYPE: string },
      AnnotationRecord,
      { getAnnotationObj(): AnnotationItem }
    >;
  }
}

type Positions = Record<string, string>;

/**
 * Start points are expressions relative to the chart's edges, while the end tables below hold
 * plain numbers. With `left` and `top` an item starts at `$chartStartX+90` and `$chartEndY-270`.
 */
const starts = {
  x: {
    right: '$chartEndX-85',
    center: '$chartStartX+300',
    left: '$chartStartX+90',
    left_corner: '$chartStartX+30',
    right_corner: '$chartEndX-55',
    right_tochart: '$chartEndX-130',
    startchart: '$chartEndX-175',
  },
  y: {
    top: '$chartEndY-270',
    middleUp: '$chartEndY-200',
    middle: '$chartEndY-150',
    bottom: '$chartEndY-90',
    bottomdowm: '$chartEndY-30',
  },
};

/**
 * One name can mean different places in the two end tables: `middle` is x 640 for a line and 135
 * for a rectangle.
 */
const lineEnds = {
  x: { up: '630', middle: '640', down: '400', todown: '600' },
  y: { up: '30', middle: '100', down: '200', todown: '270' },
};

const rectangleEnds = {
  x: { right_up: '635', left_up: '135', middle: '135', right_down: '630', left_down: '130' },
  y: { up: '68', middle: '110', down: '250' },
};

/** A name that is not in the table gives no coordinate. */
const coordinate = (key: 'x' | 'y' | 'tox' | 'toy', table: Positions, name = '') =>
  Object.hasOwn(table, name) ? { [key]: table[name] } : {};

/**
 * An absent alpha stays as a key with the value undefined, but an unknown end name leaves its key
 * out.
 */
function shapeOf(record: AnnotationRecord, ends: Record<'x' | 'y', Positions>) {
  return {
    alpha: record.alpha,
    ...coordinate('tox', ends.x, record.h1position),
    ...coordinate('toy', ends.y, record.v1position),
  };
}

/** Makes the item of a text. It takes the record's fields as its own. */
export class Annotations {
  constructor(record: AnnotationRecord) {
    Object.assign(this, record);
  }

  protected get record(): AnnotationRecord {
    // The instance doubles as the record, because the constructor has put the fields on it.
    return this as AnnotationRecord;
  }

  /**
   * The two axes have their own names: `center` gives an `x`, but as a vposition it is unknown and
   * the item gets no `y`.
   */
  getDeafaultAnnotationObj(): AnnotationItem {
    const { id, text, fontsize, textcolor, textbgcolor, hposition, vposition } = this.record;
    return {
      id,
      text,
      fontsize,
      color: textcolor,
      bgColor: textbgcolor,
      wrapWidth: '350',
      ...coordinate('x', starts.x, hposition),
      ...coordinate('y', starts.y, vposition),
    };
  }

  getAnnotationObj(): AnnotationItem {
    // The type keeps the case it came in. Only the lookup of the class uses upper case.
    return { ...this.getDeafaultAnnotationObj(), type: this.record.type };
  }
}

export class LineAnnotations extends Annotations {
  override getAnnotationObj(): AnnotationItem {
    return { ...super.getAnnotationObj(), ...shapeOf(this.record, lineEnds) };
  }
}

export class RectangleAnnotations extends Annotations {
  override getAnnotationObj(): AnnotationItem {
    return { ...super.getAnnotationObj(), ...shapeOf(this.record, rectangleEnds) };
  }
}

publish('varnel.chart.Annotations', Annotations);
publish('varnel.chart.LineAnnotations', LineAnnotations);
publish('varnel.chart.RectangleAnnotations', RectangleAnnotations);
// These keys must stay in upper case, since `generateAnnotation` upper-cases a record's type
// before it searches for the class.
VLCR.registerCmp({ ANNOTATION_TYPE: 'TEXT' }, Annotations);
VLCR.registerCmp({ ANNOTATION_TYPE: 'LINE' }, LineAnnotations);
VLCR.registerCmp({ ANNOTATION_TYPE: 'RECTANGLE' }, RectangleAnnotations);
