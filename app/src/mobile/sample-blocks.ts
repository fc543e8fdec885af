/** Sample content to try the editor with: the blocks of the Zephra plug-in that contain text. */
export const initialHtmlZephra = `<!-- vt:zephra/paywall /-->

<!-- vt:zephra/contact-info -->
<div class="vt-block-zephra-contact-info"><!-- vt:zephra/email {"email":"harbour@example.com"} -->
<div class="vt-block-zephra-email"><a href="mailto:harbour@example.com">harbour@example.com</a></div>
<!-- /vt:zephra/email -->

<!-- vt:zephra/phone {"phone":"+44 20 7946 0000"} -->
<div class="vt-block-zephra-phone"><a href="tel:+442079460000">+44 20 7946 0000</a></div>
<!-- /vt:zephra/phone -->

<!-- vt:zephra/address {"address":"1 Old Quay","city":"Saltby"} -->
<div class="vt-block-zephra-address"><div class="zephra-address__address zephra-address__address1">1 Old Quay</div><div class="zephra-address__city">Saltby</div></div>
<!-- /vt:zephra/address --></div>
<!-- /vt:zephra/contact-info -->`;
