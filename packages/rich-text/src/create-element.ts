interface HTMLDocumentLike<Body> {
	readonly implementation: { createHTMLDocument(title: string): { readonly body: Body } };
}

let body: { innerHTML: string } | undefined;

/**
 * The HTML as the inside of a document's body. It is the same body each time: read it
 * before you call again.
 */
export function __unstableCreateElement<Body extends { innerHTML: string }>(
	document: HTMLDocumentLike<Body>,
	html: string,
): Body {
	body ??= document.implementation.createHTMLDocument('').body;
	body.innerHTML = html;
	return body as Body;
}
