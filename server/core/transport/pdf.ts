const lineHeight = 18;

/** The font of the file has neither the rupee sign nor a space that does not break. */
const inFont = (text: string) =>
  text
    .replaceAll('₹', 'INR')
    .replaceAll('\u00a0', ' ')
    .replace(/[^ -~]/g, '?');

const literal = (text: string) => `(${inFont(text).replace(/[\\()]/g, '\\$&')})`;

const wrapped = (text: string): string[] => text.match(/\S.{0,74}(?=\s|$)|\S{75}/g) ?? [];

/** Returns a PDF file of one page, which is as long as its paragraphs need. */
export function pdfPage(title: string, paragraphs: string[] = []): Buffer {
  const lines = paragraphs.flatMap(wrapped);
  const height = Math.max(842, 180 + lines.length * lineHeight);
  const content = [
    `BT /F1 18 Tf 60 ${height - 82} Td ${literal(title)} Tj`,
    `/F1 11 Tf ${lineHeight} TL T*`,
    ...lines.map((line) => `T* ${literal(line)} Tj`),
    'ET',
  ].join('\n');
  const objects = [
    '<</Type /Catalog /Pages 2 0 R>>',
    '<</Type /Pages /Kids [3 0 R] /Count 1>>',
    `<</Type /Page /Parent 2 0 R /MediaBox [0 0 595 ${height}] /Contents 4 0 R ` +
      '/Resources <</Font <</F1 5 0 R>>>>>>',
    `<</Length ${content.length}>>\nstream\n${content}\nendstream`,
    '<</Type /Font /Subtype /Type1 /BaseFont /Helvetica>>',
  ];
  let text = '%PDF-1.4\n';
  const entries = objects.map((object, index) => {
    const offset = text.length;
    text += `${index + 1} 0 obj\n${object}\nendobj\n`;
    return `${String(offset).padStart(10, '0')} 00000 n \n`;
  });
  const size = objects.length + 1;
  const table = `xref\n0 ${size}\n0000000000 65535 f \n${entries.join('')}`;
  const end = `trailer\n<</Size ${size} /Root 1 0 R>>\nstartxref\n${text.length}\n%%EOF\n`;
  return Buffer.from(text + table + end, 'latin1');
}
