/** `import css from './a.css' with { loader: 'text' }` gives the file as it is written. */
declare module '*.css' {
  const text: string;
  export default text;
}
