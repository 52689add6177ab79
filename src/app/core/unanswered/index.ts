export { UnansweredCall } from './unanswered-call';
