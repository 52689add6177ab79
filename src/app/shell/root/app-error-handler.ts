import type { ErrorHandler } from '@angular/core';

/** Receives every error that nothing else caught. */
export class AppErrorHandler implements ErrorHandler {
  handleError(error: unknown): void {
    console.error('Application error occured: ', error);
  }
}
