interface PdfPage {
  lines: string[];
  /** A JPEG that fills the page, under its text. */
  picture?: { jpeg: Buffer; width: number; height: number };
  /** PDF source of form fields: "/FT/Tx/T(Name)/V(Mira)". */
  fields?: string[];
}

/** A small PDF with these pages. It has no table of its objects: readers find them all the same. */
export function aPdf(pages: PdfPage[]): Buffer {
  const objects = ['<</Type/Catalog/Pages 2 0 R>>', ''];
  const add = (object: string) => `${objects.push(object)} 0 R`;
  const font = add('<</Type/Font/Subtype/Type1/BaseFont/Helvetica>>');
  const kids = pages.map(({ lines, fields = [], picture }) => {
    const text = lines.map((line) => `(${line}) Tj T*`).join('\n');
    const drawn = picture ? 'q 612 0 0 792 0 0 cm /P Do Q\n' : '';
    const stream = `${drawn}BT /F1 12 Tf 14 TL 72 720 Td\n${text}\nET`;
    const pictures = picture ? `/XObject<</P ${add(jpegObject(picture))}>>` : '';
    const content = add(`<</Length ${stream.length}>>stream\n${stream}\nendstream`);
    const annotations = fields.map((field) =>
      add(`<</Type/Annot/Subtype/Widget/Rect[0 0 9 9]${field}>>`),
    );
    return add(
      `<</Type/Page/Parent 2 0 R/MediaBox[0 0 612 792]/Resources<</Font<</F1 ${font}>>${pictures}>>/Contents ${content}/Annots[${annotations.join(' ')}]>>`,
    );
  });
  objects[1] = `<</Type/Pages/Kids[${kids.join(' ')}]/Count ${kids.length}>>`;
  const body = objects.map((object, at) => `${at + 1} 0 obj\n${object}\nendobj\n`).join('');
  return Buffer.from(
    `%PDF-1.7\n${body}trailer<</Root 1 0 R/Size ${objects.length + 1}>>\n%%EOF`,
    'latin1',
  );
}

/** The same file with a page missing. */
export function withoutPage(pdf: Buffer, number: number): Buffer {
  let count = 0;
  const torn = pdf
    .toString('latin1')
    .replace(/\d+ 0 obj\n<<\/Type\/Page\//g, (page) => (++count === number ? `9${page}` : page));
  return Buffer.from(torn, 'latin1');
}

const jpegObject = ({ jpeg, width, height }: NonNullable<PdfPage['picture']>): string =>
  `<</Type/XObject/Subtype/Image/Width ${width}/Height ${height}/ColorSpace/DeviceRGB/BitsPerComponent 8/Filter/DCTDecode/Length ${jpeg.length}>>stream\n${jpeg.toString('latin1')}\nendstream`;
