// What the app's build needs before it starts: the icon classes, the widget script and the worker that reads PDFs.
import { execFileSync } from 'node:child_process';
import { copyFileSync } from 'node:fs';

// What several pages share would come in files of its own, more than sixty of them before the first screen: each costs
// a round trip. This joins them; whoever builds after this passes the setting on.
process.env.NG_BUILD_OPTIMIZE_CHUNKS = '1';

for (const script of ['build-icons.mjs', 'build-widget.mjs']) {
  execFileSync(process.execPath, [`scripts/${script}`], { stdio: 'inherit' });
}
// Common web servers know no type for ".mjs", and a browser runs no script without one.
copyFileSync('node_modules/pdfjs-dist/legacy/build/pdf.worker.min.mjs', '.generated/pdf-worker.js');
