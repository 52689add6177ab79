/** Only the latest reply counts: `const isLatest = latest.begin(); await …; if (!isLatest()) return;` */
export class Latest {
  private begun = 0;
  private taken = 0;

  /** The returned function tells whether this is still the latest one. */
  begin(): () => boolean {
    const own = ++this.begun;
    return () => own === this.begun;
  }

  /** Replies that are still on their way do not count any more. */
  drop(): void {
    this.begun++;
  }

  /** For loads where an older reply is better than none: each counts until a later one has called `take`. */
  line(): { isLatest(): boolean; isOvertaken(): boolean; take(): void } {
    const own = ++this.begun;
    return {
      isLatest: () => own === this.begun,
      isOvertaken: () => own < this.taken,
      take: () => void (this.taken = own),
    };
  }
}
