export interface PageFace extends FontFaceDescriptors {
  family: string;
  source: string;
}

/** The faces that the page's styles name, for a painter that doesn't see the page. */
export function pageFaces(): PageFace[] {
  const rules = [...document.styleSheets].flatMap(({ cssRules }) => [...cssRules]);
  return rules
    .filter((rule) => rule instanceof CSSFontFaceRule)
    .map(({ style }) => {
      const value = (name: string) => style.getPropertyValue(name);
      return {
        family: value('font-family').replaceAll('"', ''),
        source: value('src'),
        style: value('font-style') || 'normal',
        weight: value('font-weight') || 'normal',
        unicodeRange: value('unicode-range') || 'U+0-10FFFF',
        sizeAdjust: value('size-adjust') || '100%',
      };
    });
}
