export { EmptyNoteComponent } from './empty-note-component';
