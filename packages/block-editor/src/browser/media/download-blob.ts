/** Lets the user download the content as a file. Does nothing without a file name or content. */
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
