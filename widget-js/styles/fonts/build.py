"""Draws the two icon fonts of the widgets from Tabler's icons (MIT), each glyph under its own code point.

Only needed when a glyph changes: apt install python3-fonttools python3-brotli; npm pack @tabler/icons-webfont, unpack;
/usr/bin/python3 widget-js/styles/fonts/build.py package/dist/fonts
"""

import re
import sys
from pathlib import Path

from fontTools import subset
from fontTools.ttLib import TTFont

HERE = Path(__file__).parent
DRAWINGS = {
    'left-hand': 'hand-finger-left',
    'right-hand': 'hand-finger-right',
    'heart-empty': 'heart',
    'heart': 'heart (filled)',
    'cog': 'settings',
    'cancel': 'x',
    '01-cancel': 'x',
    '02-cancel': 'x',
    '03-cancel': 'circle-x',
    '05-cancel': 'square-rounded-x',
    'thumbs-up': 'thumb-up',
    'thumbs-down': 'thumb-down',
    'bookmark-empty': 'bookmark',
    'paper-plane-empty': 'send',
    'floppy': 'device-floppy',
    '2-down-open': 'chevron-down',
    '2-up-open': 'chevron-up',
}


def build(name, glyphs, source):
    """Writes a font that has just these glyphs (code point by glyph name)."""
    font = TTFont(source / 'tabler-icons.ttf')
    filled = TTFont(source / 'tabler-icons-filled.ttf')
    drawings = {}
    for glyph, code_point in glyphs.items():
        drawing = DRAWINGS.get(glyph, glyph)
        if drawing.endswith(' (filled)'):
            drawing = drawing.removesuffix(' (filled)')
            font['glyf'][drawing + '.filled'] = filled['glyf'][drawing]
            font['hmtx'][drawing + '.filled'] = filled['hmtx'][drawing]
            drawing += '.filled'
        drawings[code_point] = drawing
    for table in font['cmap'].tables:
        table.cmap = {c: d for c, d in drawings.items() if c < 0x10000 or table.format == 12}
    options = subset.Options(flavor='woff2', layout_features=[], glyph_names=False, notdef_outline=False)
    subsetter = subset.Subsetter(options)
    subsetter.populate(unicodes=drawings)
    subsetter.subset(font)
    # The source has wrong bounds, which would push every drawing to the left edge.
    for glyph, (width, _) in font['hmtx'].metrics.items():
        outline = font['glyf'][glyph]
        outline.recalcBounds(font['glyf'])
        font['hmtx'][glyph] = (width, outline.xMin)
    for record in font['name'].names:
        record.string = name
    subset.save_font(font, HERE / f'{name}.woff2', options)


styles = (HERE.parent / 'icons.css').read_text()
found = re.findall(r"-icon-([\w-]+)::before \{\s+content: '\\(\w+)'", styles)
codes = {glyph: int(code_point, 16) for glyph, code_point in found}
for font_name, is_second in (('wexor-icons', False), ('wexor-icons-2', True)):
    build(font_name, {g: c for g, c in codes.items() if g.startswith('2-') == is_second}, Path(sys.argv[1]))
