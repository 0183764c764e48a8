/*
 * Turns annotation items into graphic shapes for the chart library. Each item may give a line or
 * rectangle, a text, or both, and its coordinates are resolved against the plot's area by
 * `coordinate`. Corners and texts are then moved inside their limits, so that positions meant for
 * a wider chart remain visible. The flat list gets its ids last, when the index of each shape is
 * known.
 */
import type { AnnotationBlock, AnnotationItem } from '../dataSource';
import { readNumber } from '../readNumber';
import { readColour } from './colours';
import { fitText } from './fitText';
import { type Box, clamp, fontSize, largest, type Surface, withinMargins } from './surface';

const padding = 3;
/** Annotations are above the series and their labels. */
const above = { z: 10, silent: true };

/**
 * Calculates a coordinate such as "630" or "$chartEndX-85". Returns undefined for any other text.
 */
export function coordinate(expression: string | undefined, area: Box): number | undefined {
  // With an area at x 50 that is 600 wide, "$chartEndX-85" gives 50 + 600 - 85 = 565. Without an
  // offset, the edge itself counts.
  const [, edge, offset] = /^\$chart((?:Start|End)[XY])([-+]\d+)?$/.exec(expression ?? '') ?? [];
  if (!edge) return readNumber(expression) ?? undefined;
  const [start, length] = edge.endsWith('X') ? [area.x, area.width] : [area.y, area.height];
  return start + (edge.startsWith('End') ? length : 0) + Number(offset ?? 0);
}

/**
 * A coordinate that is missing or unreadable falls back to the middle of the area, for each
 * direction on its own.
 */
function positionOf(x: string | undefined, y: string | undefined, area: Box) {
  return {
    x: coordinate(x, area) ?? area.x + area.width / 2,
    y: coordinate(y, area) ?? area.y + area.height / 2,
  };
}

/**
 * A text is centred on its position, and then moved into the plot, away from the labels of the
 * axes.
 */
function textOf(item: AnnotationItem, area: Box, { theme, measure }: Surface) {
  const size = clamp(readNumber(item.fontsize) ?? fontSize, 8, 32);
  // The line height also limits the number of lines: size 12 gives a step of 15, so an area 200
  // high holds 13 lines.
  const step = Math.round(size * 1.25);
  const widthOf = (line: string) => measure(line, { size });
  const room = Math.min(Number(item.wrapWidth), area.width - 2 * padding);
  const text = fitText(String(item.text), room, Math.floor(area.height / step), widthOf);
  const lines = text.split('\n');
  // Half the size of the text with its padding is the least distance between its centre and the
  // edge, so the background stays in the plot too.
  const halfWidth = largest(lines.map(widthOf)) / 2 + padding;
  const halfHeight = (lines.length * step) / 2 + padding;
  const { x, y } = positionOf(item.x, item.y, area);
  return {
    ...above,
    type: 'text',
    x: clamp(x, area.x + halfWidth, area.x + area.width - halfWidth),
    y: clamp(y, area.y + halfHeight, area.y + area.height - halfHeight),
    style: {
      text,
      fill: readColour(item.color) ?? theme.ink,
      backgroundColor: readColour(item.bgColor) ?? theme.ground,
      fontSize: size,
      fontFamily: theme.fontFamily,
      lineHeight: step,
      padding,
      borderRadius: padding,
      align: 'center',
      verticalAlign: 'middle',
    },
  };
}

function shapeOf(item: AnnotationItem, area: Box, surface: Surface) {
  // Lines and rectangles may leave the plot as far as the margins of the surface, unlike texts,
  // which are held within the area.
  const inside = withinMargins(surface);
  const corner = (givenX?: string, givenY?: string) => {
    const { x, y } = positionOf(givenX, givenY, area);
    return {
      x: clamp(x, inside.x, inside.x + inside.width),
      y: clamp(y, inside.y, inside.y + inside.height),
    };
  };
  const [from, to] = [corner(item.x, item.y), corner(item.tox, item.toy)];
  const colour = readColour(item.color) ?? surface.theme.ink;
  // Alpha is a percentage: 20 becomes an opacity of 0.2. The usual value applies where the item
  // has no readable one, which makes rectangles translucent and lines solid.
  const opacity = (usual: number) => clamp(readNumber(item.alpha) ?? usual, 0, 100) / 100;
  switch (item.type?.toLowerCase()) {
    case 'line': {
      const shape = { x1: from.x, y1: from.y, x2: to.x, y2: to.y };
      const style = { stroke: colour, lineWidth: 1.5, opacity: opacity(100) };
      return [{ ...above, type: 'line', shape, style }];
    }
    case 'rectangle': {
      const shape = { ...from, width: to.x - from.x, height: to.y - from.y };
      return [{ ...above, type: 'rect', shape, style: { fill: colour, opacity: opacity(20) } }];
    }
    // An item of another type, or of none, has no shape here, but its text is still drawn by
    // `annotationShapes`.
    default:
      return [];
  }
}

/** Returns the library's shapes for annotations. Their coordinates were made for wide screens. */
export const annotationShapes = (block: AnnotationBlock, area: Box, surface: Surface) =>
  block.groups
    .flatMap(({ items }) => items)
    .flatMap((item) => [
      ...shapeOf(item, area, surface),
      ...(item.text ? [textOf(item, area, surface)] : []),
    ])
    // Without an id, the library would merge a shape into one that a gauge has drawn.
    .map((shape, index) => ({ ...shape, id: `annotation${index}` }));
