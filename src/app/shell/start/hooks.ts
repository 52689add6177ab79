export {};

declare module '../../core/areas' {
  interface Hooks {
    /** At each start, once the saved order is back. */
    orderRestored(): unknown;
    /** The guest sits at a table: follows it until it is closed. */
    watchTable(): unknown;
    /** A buyer is logged in, and the services that follow buyers know it. */
    askToAcceptMessages(): unknown;
  }
}
