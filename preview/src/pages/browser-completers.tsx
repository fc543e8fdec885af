/*
 * Connects a `RestSite` once, as the module loads, and exports `CompletedText` unchanged.
 */
import { RestSite } from '../host/site/rest/site';
import { CompletedText } from '../workspace/completed-text';

new RestSite().connect();

export default CompletedText;
