// All that a further tab shows: its modules, its stores and its site are its own.
import { createRoot } from 'react-dom/client';
import { RestSite } from '../host/site/rest/site';
import { Workspace } from './workspace';

new RestSite().connect();
createRoot(document.body).render(<Workspace id={101} />);
