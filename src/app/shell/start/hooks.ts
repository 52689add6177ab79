export {};

declare module '../../core/areas' {
  interface Hooks {
    /** At each start, once the saved order is back. */
    orderRestored(): unknown;
    /** The guest sits at a table. Asks the server regularly whether it is still open. */
    watchTable(): unknown;
    /** A buyer is logged in, and the areas that want to know it have been told. */
    askToAcceptMessages(): unknown;
    /** The guest goes to the whole catalogue, no matter which of its showcases they have tapped before. */
    leaveShowCase(): unknown;
  }
}
