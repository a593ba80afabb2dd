declare module 'subset-font' {
  export default function subsetFont(
    font: Buffer,
    text: string | undefined,
    options?: { targetFormat?: 'truetype' | 'woff' | 'woff2'; keepAllGlyphs?: boolean; noHinting?: boolean },
  ): Promise<Buffer>;
}

// Node can't load the package's main file; this one it can.
declare module 'maxrects-packer/dist/maxrects-packer.mjs' {
  export * from 'maxrects-packer';
}
