interface HTMLDocumentLike<Body> {
	readonly implementation: { createHTMLDocument(title: string): { readonly body: Body } };
}

let body: { innerHTML: string } | undefined;

/**
 * Returns a document's `body` with the HTML in it. Every call reuses the same `body`: read it before the next
 * call.
 */
export function __unstableCreateElement<Body extends { innerHTML: string }>(
	document: HTMLDocumentLike<Body>,
	html: string,
): Body {
	body ??= document.implementation.createHTMLDocument('').body;
	body.innerHTML = html;
	return body as Body;
}
