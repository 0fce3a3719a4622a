import SwiftUI
import WebKit
import Capacitor

public struct CapacitorView: UIViewControllerRepresentable {
    public func makeUIViewController(context: Context) -> CAPBridgeViewController {
        PageViewController()
    }

    public func updateUIViewController(_ vc: CAPBridgeViewController, context: Context) {}
}

/// The app's pages follow the web view's history, so its swipe from the edge closes the current page.
private class PageViewController: CAPBridgeViewController {
    override func capacitorDidLoad() {
        webView?.allowsBackForwardNavigationGestures = true
        guardBridge()
    }

    /// Puts a guard in front of what takes the calls to plugins.
    private func guardBridge() {
        guard let webView, let bridge = webView.navigationDelegate as? WebViewDelegationHandler else { return }
        let controller = webView.configuration.userContentController
        controller.removeScriptMessageHandler(forName: "bridge")
        controller.add(AppPageOnly(bridge), name: "bridge")
    }
}

/// Every frame of a web view can send messages. Only the app's own page may use the phone, no page framed in it.
private class AppPageOnly: NSObject, WKScriptMessageHandler {
    private weak var bridge: WebViewDelegationHandler?

    init(_ bridge: WebViewDelegationHandler) {
        self.bridge = bridge
    }

    func userContentController(_ controller: WKUserContentController, didReceive message: WKScriptMessage) {
        guard message.frameInfo.isMainFrame else { return }
        bridge?.userContentController(controller, didReceive: message)
    }
}
