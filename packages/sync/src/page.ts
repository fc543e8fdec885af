/** The variables of a page that configure how records are shared. */
interface Page {
	vt?: {
		ajax?: {
			settings?: {
				/** The address of the signaling server, through which editors find each other. */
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

/** Returns an address that differs from that of every other site at the same origin. */
export const getSiteAddress = (): string =>
	readSharingSettings().url ?? (page.document ? new URL('.', page.document.baseURI).href : '');
