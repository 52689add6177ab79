import DOMPurify from 'dompurify';

const purify = DOMPurify(window); // an instance of its own: the hook stays here
const FRAME_ATTRIBUTES = /^(target|allow|allowfullscreen|frameborder|scrolling|disable)$/;
const FRAME_ADDRESS = /^(https?:)?\/\//i;

purify.addHook('afterSanitizeAttributes', (element) => {
  if (element.nodeName === 'IFRAME' && !FRAME_ADDRESS.test(element.getAttribute('src') ?? ''))
    element.remove();
  // without a text in its place, a picture that does not come leaves no sign
  if (element.nodeName === 'IMG' && !element.hasAttribute('alt')) element.setAttribute('alt', '');
});

/**
 * The one sanitiser for all HTML that bypasses the framework's own, whatever its source. It keeps the tags, `class`,
 * `style`, `id`, own attributes with a hyphen, frames over http(s) and pictures inside the text; scripts, handlers
 * and script addresses go.
 */
export function cleanHtml(html: string): string {
  if (!/</.test(html)) return html; // no tag, nothing to clean: most texts of a list
  return purify.sanitize(html, {
    ADD_TAGS: ['iframe'],
    FORCE_BODY: true, // keeps a leading <style>
    ADD_ATTR: (name: string) => name.includes('-') || FRAME_ATTRIBUTES.test(name),
    ALLOW_UNKNOWN_PROTOCOLS: true, // links into other apps; script and data addresses still go
  });
}
