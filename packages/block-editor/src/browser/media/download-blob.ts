/** Offers content as a file to download; nothing without a name or content. */
export function downloadBlob(filename?: string, content?: BlobPart, contentType = ''): void {
	if (!filename || !content) return;
	const link = document.createElement('a');
	link.href = URL.createObjectURL(new Blob([content], { type: contentType }));
	link.download = filename;
	link.hidden = true;
	document.body.append(link);
	link.click();
	link.remove();
	URL.revokeObjectURL(link.href);
}
