// What the app's build needs before it starts: the icon classes and the widget script.
import { execFileSync } from 'node:child_process';

for (const script of ['build-icons.mjs', 'build-widget.mjs']) {
  execFileSync(process.execPath, [`scripts/${script}`], { stdio: 'inherit' });
}
