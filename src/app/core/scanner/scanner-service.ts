import { ApplicationRef, createComponent, DOCUMENT, inject, Injectable } from '@angular/core';
import { BarcodeScanner } from '@capacitor-mlkit/barcode-scanning';
import { ScanBoxComponent } from './scan-box-component';

/** Reads a code with a phone's camera, which is drawn behind the page. */
@Injectable({ providedIn: 'root' })
export class ScannerService {
  private readonly app = inject(ApplicationRef);
  private readonly body = inject(DOCUMENT).body;
  private end?: (text?: string) => void;

  /** The text of the first code in sight; nothing when the scan is stopped. Ask `mayUseCamera` before. */
  async scan(): Promise<string | undefined> {
    if (this.end) return undefined;
    const text = new Promise<string | undefined>((resolve) => (this.end = resolve));
    const hideBox = this.showBox();
    const listener = BarcodeScanner.addListener('barcodesScanned', ({ barcodes }) => {
      const read = barcodes.find(({ rawValue }) => rawValue);
      if (read) this.end?.(read.rawValue);
    });
    try {
      await listener;
      await BarcodeScanner.startScan(); // answers as soon as the camera runs
      return await text;
    } finally {
      this.end = undefined;
      hideBox();
      await Promise.allSettled([listener.then((own) => own.remove()), BarcodeScanner.stopScan()]);
    }
  }

  stopScan(): void {
    this.end?.();
  }

  /** A guest who has never been asked is asked now. */
  async mayUseCamera(): Promise<boolean> {
    const { camera } = await BarcodeScanner.checkPermissions();
    const answer = camera.startsWith('prompt') ? (await BarcodeScanner.requestPermissions()).camera : camera;
    return answer === 'granted';
  }

  private showBox(): () => void {
    const box = createComponent(ScanBoxComponent, { environmentInjector: this.app.injector });
    const element = box.location.nativeElement as HTMLElement;
    box.instance.cancelled.subscribe(() => this.stopScan());
    this.app.attachView(box.hostView);
    this.body.prepend(element);
    this.body.classList.add('qr-scanner');
    return () => {
      this.body.classList.remove('qr-scanner');
      box.destroy();
      element.remove();
    };
  }
}
