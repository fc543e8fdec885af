export { autop } from './autop';
export { removep } from './removep';
