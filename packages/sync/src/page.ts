/** What a page says about sharing records. */
interface Page {
	vt?: {
		ajax?: {
			settings?: {
				/** The signaling server, by which editors find each other. */
				url?: string;
				/** The servers that tell editors how to reach each other from outside their own network. */
				iceServers?: RTCIceServer[];
			};
		};
	};
	__experimentalCollaborativeEditingSecret?: string;
	document?: Document;
}

const page = globalThis as Page;

export const readSharingSettings = () => ({
	...page.vt?.ajax?.settings,
	password: page.__experimentalCollaborativeEditingSecret,
});

/** Tells the page's site from other sites at the same origin. */
export const getSiteAddress = (): string =>
	readSharingSettings().url ?? (page.document ? new URL('.', page.document.baseURI).href : '');
