// The content of a further browser tab. Its modules, stores and site are separate from those of the first
// tab.
import { createRoot } from 'react-dom/client';
import { RestSite } from '../host/site/rest/site';
import { Workspace } from './workspace';

new RestSite().connect();
createRoot(document.body).render(<Workspace id={101} />);
